#pragma once
// A page of the customer support. It covers the whole screen and has a button that closes it.

#include "features/support/support_service.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/pop_up.h"

class SupportPage : public PopUp {
 public:
  void dispose() override;

 protected:
  SupportPage(std::string_view layout, std::string_view closeButton) : PopUp(layout, closeButton) { coverWindow({0, 0, 0, 160}); }
  std::string typed(std::string_view input) { return at<Widget>(input).text(); }

  // Keeps what the player types into these inputs, even while the page is closed, until the service has accepted it.
  void keepTyped(std::vector<std::string> inputs);
  void taken();

  // If the page is still sending a form, tells the player so and returns true.
  bool refusedForSending() const;
  SupportService::Answer awaiting(SupportService::Answer answer);

  template <class Page, class... Args>
  static Page& openPage(Args... args) {
    auto page = make<Page>(args...);
    layers().panelContainer->add(*page, 1);
    return *page;
  }
  template <class Page, class... Args>
  void turnTo(Args... args) {
    openPage<Page>(args...);
    dispose();
  }

 private:
  bool sending_ = false;
  std::vector<std::string> kept_;
};
