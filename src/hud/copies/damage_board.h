#pragma once
// Who has dealt the most damage: fills a list of an in-copy panel with the first places, and a row below it with the own one.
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
  struct Names {  // of its layout and its labels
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
  struct Kind {
    size_t rows = 10;  // an own place behind them reads "10+"

    WorldBossFollowItem::Names row = {};
  };
  DamageBoard(ListView& list, Widget& ownPlace, Kind kind);
  // In any order; of two equal ones the later stands above. None of the player: his own row stays.
  void setRanking(std::vector<Damage> damages);
  void clear();  // another boss, or a new fight

 private:
  WorldBossFollowItem& row(size_t index);
  ListView& list_;
  Kind kind_;
  Ref<WorldBossFollowItem> own_;
};
