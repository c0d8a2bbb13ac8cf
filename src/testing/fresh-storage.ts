// Test files share one window: what one keeps in the browser must not reach the next.
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});
