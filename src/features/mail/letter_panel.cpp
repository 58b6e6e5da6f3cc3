/*
 * Lists the letters and opens the one that is tapped. The rows are known by letter id, and both
 * deletion events lead to the same clean-up, which compares those ids with the shared list.
 */
#include "features/mail/letter_panel.h"

#include "core/events/mail.h"
#include "core/texts.h"
#include "data/model/people/letter_info_list.h"
#include "features/mail/letter_item.h"

LetterPanel::LetterPanel()
    : PopUp("letterPanel", "closeBtn_Copy0"), rows_(at<ListView>("list_panel_Copy0"), [this](int64_t id) { return makeRow(id); }) {
  set("Label_423290", texts("LetterPanel.text1"));
  auto& letters = *models::letterInfoList;
  letters.addEventListener(GlobalEventType::playerInfo_letterDelete, &LetterPanel::removeDeletedRows, this);
  letters.addEventListener(GlobalEventType::playerInfo_letterDeleteAll, &LetterPanel::removeDeletedRows, this);

  std::vector<int64_t> ids;
  for (auto& letter : letters.getLetterList()) ids.push_back(letter->letterId);
  // Must be read before the ids are moved into the rows.
  show("emptyLabel", ids.empty());
  rows_.show(std::move(ids));
}

Ref<Widget> LetterPanel::makeRow(int64_t letterId) {
  return make<LetterItem>(letterId, [=, this] {
    // Looked up at the tap, as the letter may be gone by then. Taps do nothing until the list has
    // all its rows.
    if (auto letter = models::letterInfoList->getLetter(letterId); letter && rows_.isComplete()) openLetter_.open(*letter);
  });
}

void LetterPanel::removeDeletedRows() {
  // Starts from the rows on show, not from the model, so this can remove rows but not add any.
  auto ids = rows_.ids();
  std::erase_if(ids, [](int64_t id) { return !models::letterInfoList->getLetter(id); });
  show("emptyLabel", ids.empty());
  rows_.show(std::move(ids));
  // A letter deleted while it is open takes its window with it.
  if (openLetter_ && !models::letterInfoList->getLetter(openLetter_->letterId())) openLetter_.close();
}
