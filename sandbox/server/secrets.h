#pragma once
// Passwords are kept as slow salted hashes; a signature proves a login that went through the web.
#include <string>
#include <string_view>

namespace sandbox::secrets {
std::string random(int bytes);
enum class Effort { full, slight };  // the full one takes 16 MB; a world that leaves no file has none that could be stolen
std::string hash(std::string_view password, std::string_view salt, Effort effort);
std::string sign(std::string_view text, std::string_view key);  // hexadecimal
bool same(std::string_view a, std::string_view b);              // takes as long for a near miss
}  // namespace sandbox::secrets
