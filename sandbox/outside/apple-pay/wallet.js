/* A wallet for browsers that have none: the web's session and the phone's plugin, which share one sheet. */
const payer = {
  firstName: 'Emma',
  lastName: 'Wallace',
  email: 'emma@vellani.example',
  phone: '3125550177',
  zip: '60657',
};

/** Shows the lines, of which the last is the total. `onAuthorize` gets the chosen card. */
function openSheet(lines, { onAuthorize, onCancel }) {
  // The shadow root keeps the app's styles away from the sheet and the sheet's ids out of the
  // app's document. `sheetMarkup` is declared by the route that serves this script, in front of
  // it.
  const host = document.body.appendChild(document.createElement('div'));
  const root = host.attachShadow({ mode: 'open' });
  root.innerHTML = sheetMarkup;
  const [dialog, list, pay, cancel] = ['dialog', 'ul', '#pay', '#cancel'].map((part) =>
    root.querySelector(part),
  );
  const close = () => {
    dialog.close();
    host.remove();
  };

  for (const { label, amount } of lines) {
    // Amounts may be numbers or text: "12.5" shows as $12.50.
    const cells = [label, `$${Number(amount).toFixed(2)}`];
    const row = list.appendChild(document.createElement('li'));
    row.append(...cells.map((textContent) => Object.assign(document.createElement('span'), { textContent })));
  }
  pay.addEventListener('click', () => {
    // Both buttons go off, so that the card is handed over once and can't be cancelled afterwards.
    // The Escape key is covered too, because it works through the cancel button and a disabled
    // button ignores `click()`.
    pay.disabled = cancel.disabled = true;
    pay.textContent = 'Processing…';
    const lastFour = root.querySelector(':checked').value;
    onAuthorize({
      network: 'Visa',
      displayName: `Visa ${lastFour}`,
      data: { version: 'stand-in', lastFour },
    });
  });
  cancel.addEventListener('click', () => {
    close();
    onCancel();
  });
  // Escape would close the dialog by itself, leaving the host in the page and the caller without
  // an answer. It is sent through the cancel button instead, which does both.
  dialog.addEventListener('cancel', (event) => {
    event.preventDefault();
    cancel.click();
  });
  dialog.showModal();

  // The caller decides when paying is possible and how it ended. The result stays readable for 600
  // ms before the sheet goes.
  return {
    allowPayment: () => (pay.disabled = false),
    finish(isPaid) {
      pay.textContent = isPaid ? 'Done' : 'Payment Not Completed';
      setTimeout(close, 600);
    },
  };
}

window.ApplePaySession = class {
  static STATUS_SUCCESS = 0;
  static STATUS_FAILURE = 1;
  static canMakePayments = () => true;
  static supportsVersion = (version) => version <= 14;

  #request;
  #sheet;

  constructor(_version, request) {
    // As strict as a real browser, so that a request between the tap and the sheet shows here too.
    if (!navigator.userActivation.isActive) {
      throw new DOMException('A session needs a user gesture.', 'InvalidAccessError');
    }
    this.#request = request;
  }

  begin() {
    // The handlers are looked up on the session when something happens, so the page may set them
    // at any time before that.
    this.#sheet = openSheet([...this.#request.lineItems, this.#request.total], {
      onCancel: () => this.oncancel(new Event('cancel')),
      onAuthorize: ({ network, displayName, data }) =>
        this.onpaymentauthorized({
          payment: {
            token: { paymentData: data, paymentMethod: { network, displayName } },
            billingContact: { givenName: payer.firstName, familyName: payer.lastName, postalCode: payer.zip },
            shippingContact: { emailAddress: payer.email, phoneNumber: payer.phone },
          },
        }),
    });
    // Waits for the current script to end, so that handlers set right after `begin()` are in
    // place. The page answers with `completeMerchantValidation`, which enables the pay button.
    setTimeout(() => this.onvalidatemerchant({ validationURL: 'https://wallet.example/start-session' }));
  }

  completeMerchantValidation() {
    this.#sheet.allowPayment();
  }

  completePayment(status) {
    this.#sheet.finish(status === ApplePaySession.STATUS_SUCCESS);
  }
};

/**
 * The plugin reports the outcome in a separate call, so the sheet has to outlive the promise of
 * the request.
 */
let nativeSheet;

window.ApplePay = {
  // Settles once the guest pays or cancels. Unlike the session's token, the payment data is JSON
  // in base64 here, and a cancellation rejects with plain text.
  makePaymentRequest: ({ items }) =>
    new Promise((resolve, reject) => {
      nativeSheet = openSheet(items, {
        onCancel: () => reject('Payment not completed.'),
        onAuthorize: ({ network, displayName, data }) =>
          resolve({
            paymentData: btoa(JSON.stringify(data)),
            paymentMethodNetwork: network,
            paymentMethodDisplayName: displayName,
            billingNameFirst: payer.firstName,
            billingNameLast: payer.lastName,
            billingPostalCode: payer.zip,
            shippingEmailAddress: payer.email,
            shippingPhoneNumber: payer.phone,
          }),
      });
      // There is no merchant validation on this path, so paying is allowed at once.
      nativeSheet.allowPayment();
    }),
  completeLastTransaction: async (status) => nativeSheet?.finish(status === 'success'),
};
