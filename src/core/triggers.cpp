#include "core/triggers.h"

#include "core/event.h"
#include "core/events/trigger.h"
#include "core/markup.h"
#include "core/split.h"
#include "core/trigger_type.h"
#include "engine/base/text.h"

TriggerManager& triggers() {
  static TriggerManager manager;
  return manager;
}

int64_t TriggerInfo::param(int number) const {
  return number >= 1 && static_cast<size_t>(number) <= params.size() ? params[static_cast<size_t>(number) - 1] : 0;
}

TriggerInfo TriggerInfo::parse(std::string_view text) {
  TriggerInfo info;
  auto pieces = splitString(text, "$");
  if (pieces.size() < 4) return info;
  info.type = static_cast<int>(toNumber(pieces[0]).value_or(0));
  info.actionType = static_cast<int>(toNumber(pieces[1]).value_or(0));
  info.group = static_cast<int>(toNumber(pieces[2]).value_or(0));
  info.describe = unescapeMarkup(pieces[3]);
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

void TriggerManager::setHandler(int type, Handler handler) { handlers_[type] = std::move(handler); }

void TriggerManager::handler(const TriggerInfo& trigger) {
  if (trigger.actionType == TriggerEventType::waitToNext) {
    waitingType_ = trigger.param(1);
  } else if (auto found = handlers_.find(trigger.type); found != handlers_.end()) {
    auto handler = found->second;  // copied, because the call may destroy the Game, which clears handlers_
    handler(trigger);
  }
}

void TriggerManager::handlerList(const std::vector<TriggerInfo>& list) {
  std::map<int, std::vector<TriggerInfo>> groups;
  for (auto& trigger : list) {
    auto& group = groups[trigger.group];
    group.insert(trigger.actionType == TriggerEventType::waitToNext ? group.begin() : group.end(), trigger);
  }
  waitingList_ = std::move(groups);
  waitingIndex_ = 0;
  ++listCount_;
  runGroup(0);
}

void TriggerManager::onTutorialStep(int step) {
  if (step != waitingType_) return;
  waitingType_ = -1;
  ++waitingIndex_;
  runGroup(waitingIndex_);
}

// Runs the triggers from last to first, so that waitToNext, which is first in its group, takes effect after all others.
void TriggerManager::runGroup(int group) {
  int startedLists = listCount_;
  std::vector<TriggerInfo> triggers;
  if (auto found = waitingList_.find(group); found != waitingList_.end()) triggers = std::move(found->second);
  for (size_t i = triggers.size(); i-- > 0;) handler(triggers[i]);
  bool hasNewList = listCount_ != startedLists;  // started by one of the triggers
  if (hasNewList || waitingList_.contains(group + 1)) return;
  waitingList_.clear();
  waitingIndex_ = 0;
  waitingType_ = -1;
}

void TriggerManager::clear() {
  handlers_.clear();
  waitingList_.clear();
  waitingIndex_ = 0;
  waitingType_ = -1;
}
