#pragma once
// An open letter. Its only button collects the attached items and deletes the letter.
#include "ui/kit/windows/pop_up.h"

struct LetterItemInfo;

class LetterContentPanel : public PopUp {
 public:
  explicit LetterContentPanel(const LetterItemInfo& letter);
  int64_t letterId() const { return letterId_; }

 private:
  void onTapButton();
  void collectAttachments();
  void deleteLetter();
  int64_t letterId_;
};
