#pragma once
// A ranking by damage. Fills a list in the panel of a dungeon with the highest ranks, and a row below it with the player's own rank.
//
//   DamageBoard board_{at<ListView>("rank_panel"), at<Widget>("ownRow"), {.rows = 20}};
//   board_.setRanking(damages);
#include "ui/kit/view.h"

struct Damage {
  int64_t userId = 0;
  std::string name;
  int64_t value = 0;
};

class WorldBossFollowItem : public View {
 public:
  struct Names {  // names of the layout and of its labels
    std::string_view layout = "worldBossFollowItem", rank = "rank_label", name = "name_label", value = "attack_label";
  };
  explicit WorldBossFollowItem(Names names);
  void setInfo(const std::string& rank, const Damage& damage);
  void setTextColor(Colour colour);

 private:
  Names names_;
};

class DamageBoard {
 public:
  struct Options {
    int rows = 10;  // ranks in the list
    WorldBossFollowItem::Names row = {};
  };
  DamageBoard(ListView& list, Widget& ownRowArea, Options options);
  // `damages` may be in any order; of two equal values, the later one ranks higher. Without an entry for the player, the player's row stays
  // as it is. An empty list clears the board.
  void setRanking(std::vector<Damage> damages);
  void clear();  // called for another boss or a new fight

 private:
  WorldBossFollowItem& findOrAddRow(int index);
  ListView& list_;
  Options options_;
  Ref<WorldBossFollowItem> ownRow_;
};
