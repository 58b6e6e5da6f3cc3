// Widgets for gifts that the player claims: the button, the cells, and whole lists of gifts. They always show the latest state that the
// server has reported, never the expected result of a request.
//
//   showClaim(*this, "getBtn", "hasGotIcon", claimState(level >= row.level, taken));
//   fillCells(*this, "reward", 4, row.itemList);                       // reward1 to reward4
//
//   ClaimList gifts_{at<ListView>("listView"), {.layout = "giftRow"}};
//   gifts_.show({{.title = "30级", .rewards = row.itemList, .state = Claim::ready, .onTap = [] { send(); }}});
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "data/model/goods/rewards.h"
#include "engine/base/handler.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/view.h"

enum class Claim {
  notYet,  // grey, takes no touches
  ready,   // gold, and glows
  taken,   // a mark replaces the button
  leads,   // not earned yet, but the button leads to where the gift can be earned
};
inline Claim claimState(bool isReached, bool isTaken) {
  if (isTaken) return Claim::taken;
  return isReached ? Claim::ready : Claim::notYet;
}

inline constexpr int CLAIM_GLOW_EFFECT_ID = 78;
// `mark` is the child that replaces the button once the gift is taken; empty if the screen has none.
void showClaim(View& view, std::string_view button, std::string_view mark, Claim state, int glowEffectId = CLAIM_GLOW_EFFECT_ID);

// Shows the rewards in the children named `holder` and a number from 1 to `holders`. Surplus children are hidden, surplus rewards left out.
void fillCells(View& view, std::string_view holder, int holders, const Rewards& rewards);

class ClaimList : public Owner {
 public:
  struct Gift {
    std::string title;
    Rewards rewards;
    Claim state = Claim::notYet;
    Handler<> onTap;
    std::string caption = {};  // of the button; empty = "领取"
    std::string note = {};     // a second line, such as the progress
  };
  // The layout of a row and the names of its children.
  struct Look {
    std::string_view layout, title = "titleLabel", cell = "cell", button = "claimBtn", mark = "takenMark", note = "noteLabel";
    int cells = 4;
  };

  ClaimList(ListView& list, Look look);
  void show(std::vector<Gift> gifts);  // also scrolls to the first gift not yet taken, if this is not the same gift as before

 private:
  Ref<Widget> build(size_t index);
  void fill(View& row, const Gift& gift) const;

  Look look_;
  std::vector<Gift> gifts_;
  int64_t firstUntakenIndex_ = -1;  // -1 before the first show()
  RowsById rows_;
};
