// Payment with real money: creates an order, reports it to the bill service, and opens the payment page of the distribution channel's SDK.
// Only the server confirms that the order was paid.
#pragma once

struct PayTemplateInfo;

void payHandler(const PayTemplateInfo& offer);  // starts an order; only one can be open at a time
void onPaymentEnded();                          // called when the SDK reports the end of a payment, successful or not
