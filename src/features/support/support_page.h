#pragma once
// A page of the customer support. It covers the whole screen and has a button that closes it.

#include "features/support/support_service.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/pop_up.h"

class SupportPage : public PopUp {
 public:
  void dispose() override;

 protected:
  SupportPage(std::string_view layout, std::string_view closeButton) : PopUp(layout, closeButton) { makeFullScreen({0, 0, 0, 160}); }
  std::string inputText(std::string_view input) { return at<Widget>(input).text(); }

  // Keeps what the player types into these inputs, even while the page is closed, until the service has accepted it.
  void keepDrafts(std::vector<std::string> inputs);
  void clearInputs();

  bool checkCanSend() const;  // false while the answer to an earlier form is still missing
  // Blocks further forms until the service has answered. Returns the callback that must be passed to the service.
  SupportService::AnswerHandler beginSending(SupportService::AnswerHandler onAnswer);

  template <class Page, class... Args>
  static Page& openSupportPage(Args... args) {
    auto page = make<Page>(args...);
    layers().panelContainer->add(*page, 1);
    return *page;
  }
  template <class Page, class... Args>
  void replaceWith(Args... args) {
    openSupportPage<Page>(args...);
    dispose();
  }

 private:
  bool isSending_ = false;
  std::vector<std::string> draftInputs_;
};
