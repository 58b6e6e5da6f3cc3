#pragma once
// Counts items in the bag for the checks of red dots. Expired items do not count.
#include <cstdint>

namespace BagTally {
int64_t ofCategory(int categoryId);
int64_t ofTemplate(int templateId);
int64_t stageUpItems(int categoryId, int stage);  // items that advance a companion of this stage, including items for every companion
int64_t skillBooks(int grade);                    // for companions
}  // namespace BagTally
