#pragma once
// The notifications sent when a hero enters the world, and the reasons for which the server may kick him.
#include <string>

class Owner;
class StartInfo;
struct AccountLostConnect;

void reportEntering(const StartInfo& info);  // to the channel's SDK
void preloadWelcome();                       // the picture that greets a new role
void resendPayment(Owner& owner);            // a payment that the service has not confirmed yet
std::string reasonOf(const AccountLostConnect& why);
