/*
 * Keeps half-typed text across closings and holds back a second form while one is being sent.
 * dispose() writes the inputs to the drafts in gmInfo, and keepDrafts() puts them back when the
 * page is built again.
 */
#include "features/support/support_page.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/gm_info.h"

void SupportPage::keepDrafts(std::vector<std::string> inputs) {
  draftInputs_ = std::move(inputs);
  for (auto& input : draftInputs_) set(input, models::gmInfo->drafts[input]);
}

void SupportPage::clearInputs() {
  for (auto& input : draftInputs_) set(input, "");
}

void SupportPage::dispose() {
  // A second call must not read the inputs again.
  if (!isDisposed())
    for (auto& input : draftInputs_) models::gmInfo->drafts[input] = inputText(input);
  PopUp::dispose();
}

bool SupportPage::checkCanSend() const {
  if (isSending_) notice().showTip(texts("GMPanel.sending"));
  return !isSending_;
}

SupportService::AnswerHandler SupportPage::beginSending(SupportService::AnswerHandler onAnswer) {
  isSending_ = true;
  return [this, onAnswer = std::move(onAnswer)](const Json& answer) {
    // Unlocked before the handler runs and also without an answer, or the page could not send
    // again.
    isSending_ = false;
    if (answer) onAnswer(answer);
    else notice().showTip(texts("SetUpHelpPanel.text1"));
  };
}
