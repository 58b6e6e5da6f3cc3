#include "features/support/support_page.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/gm_info.h"

void SupportPage::keepTyped(std::vector<std::string> inputs) {
  kept_ = std::move(inputs);
  for (auto& input : kept_) set(input, models::gmInfo->drafts[input]);
}

void SupportPage::taken() {
  for (auto& input : kept_) set(input, "");
}

void SupportPage::dispose() {
  if (!disposed())
    for (auto& input : kept_) models::gmInfo->drafts[input] = typed(input);
  PopUp::dispose();
}

bool SupportPage::refusedForSending() const {
  if (sending_) notice().tip(texts("GMPanel.sending"));
  return sending_;
}

SupportService::Answer SupportPage::awaiting(SupportService::Answer answer) {
  sending_ = true;
  return [this, answer = std::move(answer)](const Json& reply) {
    sending_ = false;
    if (reply) answer(reply);
    else notice().tip(texts("SetUpHelpPanel.text1"));
  };
}
