// The way to real money: an order, its report to the bill service, and the channel's SDK. Only the server says that it was paid.
#pragma once

struct PayTemplateInfo;

void payHandler(const PayTemplateInfo& offer);  // one at a time
void paymentEnded();                            // the SDK has reported, whatever the outcome
