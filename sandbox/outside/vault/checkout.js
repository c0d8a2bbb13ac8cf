/* The hosted checkout: it draws the card fields into the app's page and places the order by itself. */
window.Olo = {
  CheckoutFrame: class {
    #handlers = { ready: [], success: [], error: [] };
    /**
     * The card number first, then the CVV; `initialize` and `submit` both rely on this order.
     */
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
      // Waits for the running code to end, so that handlers added right after this call still hear
      // "ready".
      setTimeout(() => this.#raise('ready'));
    }

    /**
     * An event without a list in `#handlers` is ignored.
     */
    on(event, handler) {
      this.#handlers[event]?.push(handler);
    }

    async submit(order) {
      const [number, cvv] = this.#inputs.map(({ value }) => value.replaceAll(' ', ''));
      const fail = (error) => this.#raise('error', [error]);
      if (!/^\d{13,19}$/.test(number))
        return fail({ code: 0, description: 'Please enter a valid card number.' });
      if (!/^\d{3,4}$/.test(cvv)) return fail({ code: 0, description: 'Please enter a valid CVV.' });

      // Of what the guest typed, only the last four digits join the order: 4111 1111 1111 1234
      // sends "1234".
      const body = JSON.stringify({ ...order, cardlastfour: number.slice(-4) });
      const answer = await fetch(`/api/baskets/${order.id}/submit`, { method: 'POST', body }).catch(
        () => null,
      );
      // A failed request and a body that is not JSON both end as null here, and so as an error
      // without a code. A refusal without a number of its own gets code 0.
      const reply = await answer?.json().catch(() => null);
      // Only a refusal of the backend has a code.
      if (!reply || answer.status >= 500) fail({ description: 'The order got no answer.' });
      else if (answer.ok) this.#raise('success', reply);
      else fail({ code: reply.error?.num ?? 0, description: reply.error?.message });
    }

    #raise(event, value) {
      this.#handlers[event].forEach((handler) => handler(value));
    }
  },
};
