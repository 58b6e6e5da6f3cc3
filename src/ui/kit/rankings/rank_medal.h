#pragma once
// The rank in a row of a ranking: a medal for the first three, text for all others.
//
//   showRank(*this, "rankImg", "rankLabel", entry.rank);
//   showRank(*this, "rankImg", "rankLabel", tier.minRank, "第4-10名");
#include <string>
#include <string_view>

class View;

std::string medalFrame(int rank);  // for ranks 1 to 3
// If `text` is empty, ranks without a medal are shown as a number.
void showRank(View& row, std::string_view medal, std::string_view label, int rank, std::string_view text = {});
