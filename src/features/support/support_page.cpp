#include "features/support/support_page.h"

#include "core/notice.h"
#include "core/texts.h"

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
