/* Card fields that the vault draws into the app's page; the app gets an alias for what is typed there. */
(() => {
  // Read while the script first runs, because `document.currentScript` is null by the time
  // `submit` needs the address.
  const vault = new URL(document.currentScript.src).origin;
  const handlers = { ready: [], validate: [], success: [] };
  // Filled by `initTokenize`, under the names the app gives its fields.
  const inputs = {};
  const raise = (event, value) => handlers[event].forEach((handler) => handler(value));

  window.Inline = {
    initTokenize(merchantId, fields) {
      for (const [name, { placeholderElementId, inputType }] of Object.entries(fields)) {
        const input = document.createElement('input');
        input.type = inputType;
        input.ariaLabel = name === 'cvv' ? 'CVV' : 'Card number';
        input.style.cssText = 'box-sizing:border-box;width:100%;height:100%;border:0;background:none';
        document.getElementById(placeholderElementId).replaceChildren(input);
        inputs[name] = input;
      }
      setTimeout(() => raise('ready'));
    },
    on: (event, handler) => handlers[event]?.push(handler),
    // Appends to the field's base style, so a later declaration overrides an earlier one and the
    // rest stays.
    setStyle: (target, css) => {
      if (inputs[target]) inputs[target].style.cssText += `;${css}`;
    },
    setPlaceholder: (field, text) => {
      inputs[field].placeholder = text;
    },
    // Raises "validate" on every call, but goes on to "success" only when each field passes.
    async submit() {
      // Needs a pattern for each name given to `initTokenize`. A single space may follow any
      // digit, so "4111 1111 1111 1111" passes.
      const valid = { cardNumber: /^(\d ?){13,19}$/, cvv: /^\d{3,4}$/ };
      const fields = Object.fromEntries(
        Object.entries(inputs).map(([name, input]) => [name, { valid: valid[name].test(input.value) }]),
      );
      const hasErrors = Object.values(fields).some((field) => !field.valid);
      raise('validate', { hasErrors, fields });
      if (hasErrors) return;
      // The CVV is checked but not sent. Spaces in the number may stay, since the vault strips all
      // but digits.
      const body = JSON.stringify({ number: inputs.cardNumber.value });
      const answer = await fetch(`${vault}/vault/transactions`, { method: 'POST', body });
      raise('success', await answer.json());
    },
  };
})();
