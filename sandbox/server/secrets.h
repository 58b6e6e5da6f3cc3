#pragma once
// Passwords are stored as slow salted hashes. A signature proves that a client has logged in on the web.
#include <string>
#include <string_view>

namespace sandbox::secrets {
std::string random(int bytes);
enum class Effort { full, slight };  // full takes 16 MB of memory; slight is for worlds without a file that could be stolen
std::string hash(std::string_view password, std::string_view salt, Effort effort);
std::string sign(std::string_view text, std::string_view key);  // hexadecimal
bool areEqual(std::string_view a, std::string_view b);  // takes equally long wherever the two differ, so that timing gives nothing away
}  // namespace sandbox::secrets
