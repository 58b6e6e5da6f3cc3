#pragma once
// Scripted actions: walk to somebody, open a window on a tab, show a tip, go on with the tutorial.
// Data tables carry lists of them, a link in rich text carries one.
#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/bytes.h"
#include "engine/base/ref.h"

struct TriggerInfo {
  int type = 0;          // who carries it out
  int actionType = 0;    // what is to be done
  int group = 0;         // step of a list, from 0
  std::string describe;  // what a link shows
  std::vector<int64_t> params;

  int64_t param(int number) const;  // from 1; a missing one is 0
  // The form inside a link, "7$2003$0$name$5001$0". Both take care of names that hold a "$" or a brace.
  static TriggerInfo parse(std::string_view text);
  std::string toString() const;

  template <class Io>
  void fields(Io& io) {  // the form in data tables: always four parameters
    io.byte(type).int16(actionType).byte(group).text(describe);
    std::array<int64_t, 4> four{param(1), param(2), param(3), param(4)};
    for (auto& value : four) io.int32(value);
    if constexpr (Reads<Io>) params.assign(four.begin(), four.end());
  }
  friend bool operator==(const TriggerInfo&, const TriggerInfo&) = default;
};

// Runs group 0 of a list at once and each later group when the tutorial reports the step that it waits for.
class TriggerManager : public Owner {
 public:
  TriggerManager();
  using Handler = std::function<void(const TriggerInfo&)>;
  void add(int type, Handler handler);                     // the latest for a type holds
  void handler(const TriggerInfo& trigger);                // runs one; a type without a handler does nothing
  void handlerList(const std::vector<TriggerInfo>& list);  // replaces a list that still waits
  bool waits() const { return waitingType_ != -1; }        // for a step of the tutorial
  void clear();                                            // when the game ends

 private:
  void gotoNext(int step);  // hears trigger_next
  void runGroup(int number);
  std::map<int, Handler> handlers_;
  std::map<int, std::vector<TriggerInfo>> waitingList_;  // by group
  int waitingIndex_ = 0;
  int64_t waitingType_ = -1;  // the awaited step; -1 = none
  int listNumber_ = 0;
};
TriggerManager& triggers();
