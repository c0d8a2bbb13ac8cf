// Project checks that no tool brings.
