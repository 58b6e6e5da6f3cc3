#pragma once
// What is reported when a hero enters the world, and the texts for the reasons why the server may close the connection.
#include <string>

class Owner;
class StartInfo;
struct AccountLostConnect;

void reportEntering(const StartInfo& info);  // to the SDK of the distribution channel
void preloadWelcome();                       // loads the picture that welcomes a new hero
void confirmPayment(Owner& owner);           // repeats the report of a payment that the payment server has not confirmed yet
std::string disconnectReason(const AccountLostConnect& message);
