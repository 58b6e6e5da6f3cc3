#pragma once
#include <cstdint>
#include <string>

namespace sandbox {

constexpr int64_t FIRST_INVITE_CODE = 1'000'000'000;  // so that every code has ten digits

inline std::string inviteCodeOf(int64_t heroId) { return std::to_string(FIRST_INVITE_CODE + heroId); }

}  // namespace sandbox
