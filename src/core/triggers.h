#pragma once
// Scripted actions: walk to an NPC, open a window on a tab, open a tooltip, continue the tutorial. Data tables contain lists of them, a
// link in rich text contains one.
#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/bytes.h"
#include "engine/base/handler.h"
#include "engine/base/ref.h"

namespace TriggerEventType {
enum Type : int;
enum Action : int;
}  // namespace TriggerEventType

struct TriggerInfo {
  TriggerEventType::Type type{};  // selects the handler
  TriggerEventType::Action actionType{};
  int group = 0;         // in a list: group 0 runs first, and each later group after a tutorial step
  std::string describe;  // text of the link
  std::vector<int64_t> params;

  int64_t param(int number) const;  // parameters are numbered from 1; returns 0 if the parameter is missing
  // The text form, used in links: type, actionType, group, describe and parameters, as in "7$2003$0$name$5001$0". toString() escapes the
  // markup characters in `describe`, and parse() restores them.
  static TriggerInfo parse(std::string_view text);
  std::string toString() const;

  template <class Io>
  void fields(Io& io) {  // the binary form in data tables, always with four parameters
    io.byte(type).int16(actionType).byte(group).text(describe);
    std::array<int64_t, 4> four{param(1), param(2), param(3), param(4)};
    for (auto& value : four) io.int32(value);
    if constexpr (Reads<Io>) params.assign(four.begin(), four.end());
  }
  friend bool operator==(const TriggerInfo&, const TriggerInfo&) = default;
};

// Runs group 0 of a list immediately, and each later group when the tutorial step it waits for is finished.
class TriggerManager : public Owner {
 public:
  TriggerManager();
  using Handler = ::Handler<const TriggerInfo&>;
  void setHandler(TriggerEventType::Type type, Handler handler);
  void handler(const TriggerInfo& trigger);                // does nothing if its type has no handler
  void handlerList(const std::vector<TriggerInfo>& list);  // drops an earlier list that still waits
  bool isWaiting() const { return awaitedStep_ != -1; }    // whether the next group waits for a tutorial step
  void clear();                                            // called when the Game is destroyed

 private:
  void onTutorialStep(int step);
  void runGroup(int group);
  std::map<TriggerEventType::Type, Handler> handlers_;
  std::map<int, std::vector<TriggerInfo>> waitingList_;  // groups by number
  int latestGroup_ = 0;                                  // number of the group that ran last
  int64_t awaitedStep_ = -1;                             // tutorial step that the next group waits for; -1 = none
  int listCount_ = 0;
};
TriggerManager& triggers();
