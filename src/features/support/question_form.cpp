#include "features/support/question_form.h"

#include "core/global_data.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/hero/gm_info.h"
#include "engine/scene/edit_box.h"
#include "features/support/question_list.h"
#include "features/support/support_service.h"
#include "ui/kit/controls/combo_box.h"

using SupportService::Contact;

static bool isPhoneNumber(std::string_view phone) {
  constexpr size_t DIGITS = 11;
  return phone.size() == DIGITS && phone.find_first_not_of("0123456789") == phone.npos;
}

SetUpPersonInfoPanel::SetUpPersonInfoPanel() : SupportPage("setUpPersonInfoPanel", "close_btn") {
  auto contact = Contact::stored();
  for (auto input : {"nameInput", "iphoneInput", "qqInput"}) at<EditBox>(input).hint(texts("CCCreator.text1"));
  set("nameInput", contact.name);
  set("iphoneInput", contact.phone);
  set("qqInput", contact.qq);
  onTap("auto_btn_Copy0", [this] {
    Contact{typed("nameInput"), typed("iphoneInput"), typed("qqInput")}.store();
    dispose();
  });
}

SetUpQuestionInfoPanel::SetUpQuestionInfoPanel() : SupportPage("setUpQuestionInfoPanel", "close_btn") {
  for (auto input : {"titleInput", "machineInput"}) at<EditBox>(input).hint(texts("CCCreator.text1"));
  keepTyped({"titleInput", "machineInput", "contentInput"});
  picture("beautyPic", paths::getPlatFromPath(globalData.sources, "ui_pqCharter2.png"));
  set("answerLabel", texts("SetUpPersonInfoPanel.text4"));
  onTap("listItemBtn_Copy0", [this] { chooseType(); });
  onTap("infoBtn", [this] { person_.open(); });
  onTap("clickBtn", [this] { saveInfo(); });
  onTap("tabBtn2", [this] { turnTo<SetUpQuestionPanel>(); });
  SupportService::askTypes(*this, [](const Json& answer) { models::gmInfo->setTypeList(answer["data"]); });
  if (!Contact::stored().complete()) person_.open();
}

void SetUpQuestionInfoPanel::dispose() {
  person_.close();
  SupportPage::dispose();
}

void SetUpQuestionInfoPanel::chooseType() {
  constexpr float WIDTH = 350;
  auto names = models::gmInfo->titleList;
  if (names.empty()) return;
  ComboBox::open(*this, names, WIDTH, content().toWindow({180, 120}), [this, names, ids = models::gmInfo->idList](int row) {
    if (row < 1) return;
    set("answerLabel", names[static_cast<size_t>(row) - 1]);
    type_ = ids[static_cast<size_t>(row) - 1];
  });
}

void SetUpQuestionInfoPanel::saveInfo() {
  if (refusedForSending()) return;
  auto contact = Contact::stored();
  if (!contact.complete()) return notice().tip(texts("SetUpPersonInfoPanel.text1"));
  if (!isPhoneNumber(contact.phone)) return notice().tip(texts("SetUpPersonInfoPanel.text2"));
  auto answered = awaiting([this](const Json& answer) {
    if (!SupportService::succeeded(answer)) return notice().tip(answer["data"].asText());
    notice().tip(texts("SetUpPersonInfoPanel.text3"));
    models::gmInfo->clearInfo();
    taken();
    dispose();
  });
  SupportService::submit(*this, {type_, typed("titleInput"), typed("machineInput"), typed("contentInput")}, contact, answered);
}
