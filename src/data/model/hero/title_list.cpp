/*
 * Keeps the titles that a player owns and the two ids that select the one shown. Both setters
 * dispatch the same event with just their own id, so a listener cannot tell from it which of the
 * two changed.
 */
#include "data/model/hero/title_list.h"

#include <algorithm>

#include "core/events/player.h"
#include "data/static/hero/title_template.h"

using namespace GlobalEventType;

const TitleTemplateInfo* TitleInfo::getTemplate() const { return allTemplates::titleTemplateList->getTemplate(templateId); }

void TitleList::setCurrentTitleId(int id) {
  if (currentTitleId_ == id) return;
  currentTitleId_ = id;
  dispatch(playerInfo_changeTitle, id);
}

void TitleList::setTempTitleId(int id) {
  if (tempTitleId_ == id) return;
  tempTitleId_ = id;
  dispatch(playerInfo_changeTitle, id);
}

Ref<TitleInfo> TitleList::getTitle(int templateId) const { return firstWith(list_, templateId, &TitleInfo::templateId); }

void TitleList::addTitle(Ref<TitleInfo> title) {
  // Keeps ids unique, as getTitle() and removeTitle() expect. A second title with another expiry
  // time is ignored.
  if (getTitle(title->templateId)) return;
  list_.push_back(title);
  dispatch(playerInfo_addTitle, title);
}

void TitleList::removeTitle(int templateId) {
  // This reference keeps the title alive for the event after it leaves the list.
  auto title = getTitle(templateId);
  if (!title) return;
  std::erase(list_, title);
  dispatch(playerInfo_removeTitle, title);
}

int TitleList::getTitleCount(int type) const {
  return static_cast<int>(std::ranges::count_if(list_, [type](auto& title) {
    auto* row = title->getTemplate();
    return row && row->type == type;
  }));
}

void TitleList::clearAllData() {
  list_.clear();
  currentTitleId_ = tempTitleId_ = 0;
}
