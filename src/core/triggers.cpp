/*
 * Parses triggers, passes them to the handler of their type and runs lists of them in groups.
 * handlerList() sorts a list into groups and runs group 0. A waitToNext trigger stores the
 * tutorial step to wait for, and when the bus reports that step, onTutorialStep() runs the next
 * group. After the last group, the waiting state is reset.
 */
#include "core/triggers.h"

#include "core/event.h"
#include "core/events/trigger.h"
#include "core/markup.h"
#include "core/split.h"
#include "core/trigger_type.h"
#include "engine/base/find.h"
#include "engine/base/text.h"

TriggerManager& triggers() {
  static TriggerManager manager;
  return manager;
}

int64_t TriggerInfo::param(int number) const {
  auto* value = findNth(params, number);
  return value ? *value : 0;
}

TriggerInfo TriggerInfo::parse(std::string_view text) {
  TriggerInfo info;
  auto pieces = splitString(text, "$");
  if (pieces.size() < 4) return info;
  info.type = static_cast<TriggerEventType::Type>(toNumber(pieces[0]).value_or(0));
  info.actionType = static_cast<TriggerEventType::Action>(toNumber(pieces[1]).value_or(0));
  info.group = static_cast<int>(toNumber(pieces[2]).value_or(0));
  info.describe = unescapeMarkup(pieces[3]);
  // A parameter that is not a number is left out, so those after it move up by one.
  for (size_t i = 4; i < pieces.size(); ++i)
    if (auto number = toNumber(pieces[i])) info.params.push_back(*number);
  return info;
}

// Writes a blank for an empty text, because parse() skips empty fields.
std::string TriggerInfo::toString() const {
  return formatText("%s$%s$%s$%s$%s$%s$%s$%s", type, actionType, group, describe.empty() ? " " : escapeMarkup(describe), param(1), param(2),
                    param(3), param(4));
}

TriggerManager::TriggerManager() { bus().addEventListener(GlobalEventType::trigger_next, &TriggerManager::onTutorialStep, this); }

void TriggerManager::setHandler(TriggerEventType::Type type, Handler handler) { handlers_[type] = std::move(handler); }

void TriggerManager::handler(const TriggerInfo& trigger) {
  if (trigger.actionType == TriggerEventType::waitToNext) {
    awaitedStep_ = trigger.param(1);
  } else if (auto* handler = findIn(handlers_, trigger.type)) {
    (*handler)(trigger);
  }
}

void TriggerManager::handlerList(const std::vector<TriggerInfo>& list) {
  std::map<int, std::vector<TriggerInfo>> groups;
  for (auto& trigger : list) {
    auto& group = groups[trigger.group];
    group.insert(trigger.actionType == TriggerEventType::waitToNext ? group.begin() : group.end(), trigger);
  }
  waitingList_ = std::move(groups);
  latestGroup_ = 0;
  ++listCount_;
  runGroup(0);
}

void TriggerManager::onTutorialStep(int step) {
  if (step != awaitedStep_) return;
  // Reset before the group runs, because a waitToNext in that group sets it anew.
  awaitedStep_ = -1;
  ++latestGroup_;
  runGroup(latestGroup_);
}

// Runs the triggers from last to first, so that waitToNext, which is first in its group, takes effect after all others.
void TriggerManager::runGroup(int group) {
  int startedLists = listCount_;
  std::vector<TriggerInfo> triggers;
  // Moved out first, because a trigger may start another list, which replaces waitingList_ during
  // the loop.
  if (auto found = waitingList_.find(group); found != waitingList_.end()) triggers = std::move(found->second);
  for (size_t i = triggers.size(); i-- > 0;) handler(triggers[i]);
  bool hasNewList = listCount_ != startedLists;  // started by one of the triggers
  // A new list owns the waiting state by now, so it is left alone. Group numbers must follow each
  // other without a gap: with groups 0, 1 and 3, nothing is found for 2 after group 1, and group 3
  // is dropped.
  if (hasNewList || waitingList_.contains(group + 1)) return;
  waitingList_.clear();
  latestGroup_ = 0;
  awaitedStep_ = -1;
}

// The subscription made in the constructor stays, but handlers must be set again.
void TriggerManager::clear() {
  handlers_.clear();
  waitingList_.clear();
  latestGroup_ = 0;
  awaitedStep_ = -1;
}
