#pragma once
// What the player holds, as the checks for red dots ask for it. Items whose time is over do not count.
#include <cstdint>

namespace BagTally {
int64_t ofCategory(int categoryId);
int64_t ofTemplate(int templateId);
int64_t stageUpItems(int categoryId, int stage);  // that serve a companion of this stage, with those that serve every companion
int64_t skillBooks(int grade);                    // for companions
}  // namespace BagTally
