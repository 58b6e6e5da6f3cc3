#pragma once
// What a copy has brought, and the pop-up that shows it for five seconds. A kind says how its result follows from its record:
//
//   copyPanels().onResult(CopyId::TREASURE, [](const CopyInfoBase& copy, int) { return CopyResult::ofAward(copy); });
#include <optional>

#include "core/count_down.h"
#include "core/goods_count.h"
#include "data/model/goods/rewards.h"
#include "ui/kit/windows/pop_up.h"

class CopyInfoBase;

struct CopyResult {
  static constexpr size_t CELLS = 5;
  struct Captions {  // keys of the texts
    std::string_view heading = "CopyMaterialCompletePanel.text2", copper = "CopyMaterialCompletePanel.text3";
    std::string_view exp = "CopyMaterialCompletePanel.text4";  // without it, a result with goods tells no experience
    std::string_view button = "common.btnlabel1";              // during the first second; all along if it has a place for the seconds
    std::string_view title = {};                               // a result that has one shows figures only, no goods
  };

  Captions captions = {};
  int64_t exp = 0, copper = 0;
  Rewards goods = {};
  std::optional<int> reached = {};  // a floor or a wave, behind the heading of a result with a title
  bool leaves = false;              // closing it takes the player out
  std::function<void()> next = {};  // the page to which it leads back, see CopyPanels::leadTo

  // Of the first so many entries: a purse of copper counts as copper, all else gets a cell.
  void add(const std::vector<GoodsCount>& entries, size_t first = CELLS);
  static CopyResult ofDrops(const CopyInfoBase& copy);  // what fell in the copy
  static CopyResult ofAward(const CopyInfoBase& copy);  // what the server gave at its end
};

class CopyCompletePanel : public PopUp {
 public:
  static void open(CopyResult result);
  explicit CopyCompletePanel(CopyResult result);
  bool comesByItself() const override { return true; }

 private:
  void showGoods(const CopyResult& result);
  void closeGaps();
  void showFigures(const CopyResult& result);
  void close();
  CountDown count_;
  bool leaves_;
  std::function<void()> next_;
};
