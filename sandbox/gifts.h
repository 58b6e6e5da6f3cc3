// Gifts from the tables: those for the hero's career, and those that may be claimed only once.
#pragma once
#include "sandbox/kept.h"

namespace sandbox {

using Entries = std::vector<std::vector<int64_t>>;

Goods goodsFor(const Hero& hero, const Entries& entries);  // of {id, count, career or 0, strength level, stage}

// Gives a gift once, and notes it among those taken. False: refused, with a word.
bool claimOnce(World& world, Player& player, std::vector<int>& taken, int which, bool reached, const Goods& gift);

}  // namespace sandbox
