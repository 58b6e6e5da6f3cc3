/*
 * Collects a question and the player's contact data and sends both to the service. The contact
 * form stores its data on the device and saveInfo() loads them from there, so the two pages need
 * no link to each other. The question texts are kept as drafts until the service accepts them.
 */
#include "features/support/question_form.h"

#include "core/global_data.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/gm_info.h"
#include "engine/scene/edit_box.h"
#include "features/support/question_list.h"
#include "features/support/support_service.h"
#include "ui/kit/controls/combo_box.h"

using SupportService::Contact;

// Takes exactly 11 digits; a space or a plus sign makes the number fail.
static bool isPhoneNumber(std::string_view phone) {
  constexpr size_t DIGIT_COUNT = 11;
  return phone.size() == DIGIT_COUNT && phone.find_first_not_of("0123456789") == phone.npos;
}

SetUpPersonInfoPanel::SetUpPersonInfoPanel() : SupportPage("setUpPersonInfoPanel", "close_btn") {
  auto contact = Contact::load();
  for (auto input : {"nameInput", "iphoneInput", "qqInput"}) at<EditBox>(input).hint(texts(Word::tapToType));
  set("nameInput", contact.name);
  set("iphoneInput", contact.phone);
  set("qqInput", contact.qq);
  onTap("auto_btn_Copy0", [this] {
    // Saved as typed. The checks follow in saveInfo() of the question form.
    Contact{.name = inputText("nameInput"), .phone = inputText("iphoneInput"), .qq = inputText("qqInput")}.save();
    dispose();
  });
}

SetUpQuestionInfoPanel::SetUpQuestionInfoPanel() : SupportPage("setUpQuestionInfoPanel", "close_btn") {
  for (auto input : {"titleInput", "machineInput"}) at<EditBox>(input).hint(texts(Word::tapToType));
  keepDrafts({"titleInput", "machineInput", "contentInput"});
  showPicture("beautyPic", paths::getPlatFromPath(globalData.sources, "ui_pqCharter2.png"));
  set("answerLabel", texts("SetUpPersonInfoPanel.text4"));
  onTap("listItemBtn_Copy0", [this] { chooseType(); });
  onTap("infoBtn", [this] { contactPanel_.open(); });
  onTap("clickBtn", [this] { saveInfo(); });
  onTap("tabBtn2", [this] { replaceWith<SetUpQuestionPanel>(); });
  SupportService::requestTypes(*this, [](const Json& answer) { models::gmInfo->setTypeList(answer["data"]); });
  // A question cannot be sent without contact data, so their form opens at once if they are
  // incomplete.
  if (!Contact::load().isComplete()) contactPanel_.open();
}

void SetUpQuestionInfoPanel::chooseType() {
  constexpr float LIST_WIDTH = 350;
  auto names = models::gmInfo->titleList;
  if (names.empty()) return;
  // names and ids are copied when the list opens, so a later answer with new types cannot shift
  // the rows. Row 1 stands for index 0, and a row below 1 changes nothing.
  ComboBox::open(*this, names, LIST_WIDTH, content().toWindow({180, 120}), [this, names, ids = models::gmInfo->idList](int row) {
    if (row < 1) return;
    set("answerLabel", names[row - 1]);
    questionType_ = ids[row - 1];
  });
}

void SetUpQuestionInfoPanel::saveInfo() {
  if (!checkCanSend()) return;
  // Loaded now and not when the page opens, because the contact form may have saved since.
  auto contact = Contact::load();
  if (!contact.isComplete()) return notice().showTip(texts("SetUpPersonInfoPanel.text1"));
  if (!isPhoneNumber(contact.phone)) return notice().showTip(texts("SetUpPersonInfoPanel.text2"));
  auto onAnswer = beginSending([this](const Json& answer) {
    if (!SupportService::isSuccess(answer)) return notice().showTip(answer["data"].asText());
    notice().showTip(texts("SetUpPersonInfoPanel.text3"));
    models::gmInfo->clearInfo();
    // Has to come before dispose(), which stores the inputs as drafts; otherwise the sent question
    // would be there again next time.
    clearInputs();
    dispose();
  });
  SupportService::Question question{
      .type = questionType_, .title = inputText("titleInput"), .machine = inputText("machineInput"), .content = inputText("contentInput")};
  SupportService::sendQuestion(*this, question, contact, onAnswer);
}
