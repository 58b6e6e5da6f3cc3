#pragma once
#include <string>

std::string realmName(int hard, int number);  // "普通幻境（2）"
std::string realmBound(int combat);           // always in ten-thousands: "0.5万"
