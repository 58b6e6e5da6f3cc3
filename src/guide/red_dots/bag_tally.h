#pragma once
// Counts items in the bag for the checks of red dots. Expired items do not count.
#include <cstdint>

#include "data/static/goods/category_type.h"

namespace BagTally {
int64_t ofCategory(CategoryType::Category categoryId);
int64_t ofTemplate(int templateId);
int64_t skillBooks(int grade);  // for companions
// Items that advance a companion of this stage, including items for every companion.
int64_t stageUpItems(CategoryType::Category categoryId, int stage);
}  // namespace BagTally
