/* The hosted checkout: it draws the card fields into the app's page and places the order by itself. */
window.Olo = {
  CheckoutFrame: class {
    #handlers = { ready: [], success: [], error: [] };
    #inputs;

    constructor({ cardElement, cvvElement }) {
      this.#inputs = [cardElement, cvvElement].map((id) => {
        const input = document.createElement('input');
        input.inputMode = 'numeric';
        document.getElementById(id).replaceChildren(input);
        return input;
      });
    }

    initialize({ styles, cardNumber, cvv }) {
      [cardNumber, cvv].forEach(({ placeholder }, i) => {
        this.#inputs[i].ariaLabel = this.#inputs[i].placeholder = placeholder;
        this.#inputs[i].style.cssText = styles?.[['cardNumber', 'cvv'][i]] ?? '';
      });
      setTimeout(() => this.#raise('ready'));
    }

    on(event, handler) {
      this.#handlers[event]?.push(handler);
    }

    async submit(order) {
      if (!/^(\d ?){13,19}$/.test(this.#inputs[0].value)) {
        this.#raise('error', [{ code: 0, description: 'Please enter a valid card number.' }]);
        return;
      }
      const answer = await fetch(`/api/baskets/${order.id}/submit`, {
        method: 'POST',
        body: JSON.stringify(order),
      });
      const reply = await answer.json();
      if (answer.ok) this.#raise('success', reply);
      else this.#raise('error', [{ code: reply.error.num, description: reply.error.message }]);
    }

    #raise(event, value) {
      this.#handlers[event].forEach((handler) => handler(value));
    }
  },
};
