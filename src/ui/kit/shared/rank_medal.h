#pragma once
// The rank in a row of a ranking: a medal for the first three, text for all others.
//
//   showRank(*this, "rankImg", "rankLabel", entry.rank);
//   showRank(*this, "rankImg", "rankLabel", tier.minRank, "第4-10名");
#include <string>
#include <string_view>

class View;

std::string medalFrame(int rank);                                                                                // for ranks 1 to 3
void showRank(View& row, std::string_view medal, std::string_view label, int rank, std::string_view text = {});  // default: the number
