/*
 * Shows the contact lines of the service and one card that leads to the question form. The login
 * starts when the page opens, and its result in gmInfo decides whether a tap opens the form.
 */
#include "features/support/help_panel.h"

#include "core/global_data.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/support_config.h"
#include "core/texts.h"
#include "data/model/hero/gm_info.h"
#include "engine/scene/scroll.h"
#include "features/support/question_form.h"
#include "features/support/support_service.h"

SetUpHelpPanel::SetUpHelpPanel() : SupportPage("setUpHelpPanel", "close_btn") {
  auto item = make<View>("setUpHelpItem");
  item->showPicture("beautyPic", paths::getPlatFromPath(globalData.sources, "ui_pqCharter1.png"));
  item->onTap("card", [this] { openQuestionForm(); });
  if (!supportConfig.exists()) item->set("hintLabel", texts("SetUpHelpPanel.noService"));
  at<ListView>("itemList").push(*item);
  set("qzone", supportConfig.group);
  set("iphone", supportConfig.phone);
  // The answer comes later, while the card can already be tapped; openQuestionForm() therefore
  // tests the login again.
  SupportService::logIn(*this);
}

void SetUpHelpPanel::openQuestionForm() {
  if (models::gmInfo->loginSuccess == 1) replaceWith<SetUpQuestionInfoPanel>();
  else notice().showTip(texts(supportConfig.exists() ? "SetUpHelpPanel.text1" : "SetUpHelpPanel.noService"));
}
