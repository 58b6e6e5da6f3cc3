#pragma once
// The gains from a dungeon, and the pop-up that shows them for five seconds. Each dungeon defines how its result is built from its
// CopyInfoBase:
//
//   copyPanels().onResult(CopyId::TREASURE, [](const CopyInfoBase& copy) { return CopyResult::ofAward(copy); });
#include <optional>

#include "core/count_down.h"
#include "core/goods_count.h"
#include "core/words.h"
#include "data/model/goods/rewards.h"
#include "ui/kit/windows/pop_up.h"

class CopyInfoBase;

struct CopyResult {
  static constexpr size_t MAX_GOODS = 5;
  struct Captions {  // text keys
    std::string_view heading = "CopyMaterialCompletePanel.text2", copper = "CopyMaterialCompletePanel.text3";
    std::string_view exp = "CopyMaterialCompletePanel.text4";  // if empty, a result with goods shows no experience
    // "%s" in the text stands for the seconds left. A text without "%s" is replaced after one second by Word::ok and the seconds.
    std::string_view button = Word::ok;
    std::string_view title = {};  // with a title, the result shows only numbers, no goods
  };

  Captions captions = {};
  int64_t exp = 0, copper = 0;
  Rewards goods = {};
  std::optional<int> reached = {};          // the floor or wave reached, shown after the heading of a result with a title
  bool leavesCopy = false;                  // when the pop-up closes
  std::function<void()> openNextPage = {};  // called when the pop-up has closed and the player has left the dungeon

  // Adds at most `maxEntries` entries. Of items that contain copper, only the last one counts, and adds to `copper`.
  void add(const std::vector<GoodsCount>& entries, size_t maxEntries = MAX_GOODS);
  static CopyResult ofDrops(const CopyInfoBase& copy);  // the goods dropped in the dungeon
  static CopyResult ofAward(const CopyInfoBase& copy);  // the award that the server gave at the end
};

// Of the contest between servers, and of some other fights.
inline constexpr CopyResult::Captions CONTEST_CAPTIONS{"StarcraftCompletePanel.text2", "StarcraftCompletePanel.text3",
                                                       "StarcraftCompletePanel.text4", "StarcraftCompletePanel.text1"};

class CopyCompletePanel : public PopUp {
 public:
  static void open(CopyResult result);
  explicit CopyCompletePanel(CopyResult result);
  bool canOpenByItself() const override { return true; }

 private:
  void showGoods(const CopyResult& result);
  void closeGaps();
  void showNumbers(const CopyResult& result);
  void close();
  CountDown countDown_;
  bool leavesCopy_;
  std::function<void()> openNextPage_;
};
