#pragma once
// Holds one callback, such as the tap handler of a button. While the callback runs, it may be replaced, and the button may be disposed of.
#include <functional>
#include <memory>

template <class... Args>
class Handler {
 public:
  Handler& operator=(std::function<void(Args...)> function) {
    function_ = function ? std::make_shared<std::function<void(Args...)>>(std::move(function)) : nullptr;
    return *this;
  }
  explicit operator bool() const { return function_ != nullptr; }
  void operator()(Args... args) const {
    if (auto function = function_) (*function)(args...);
  }

 private:
  std::shared_ptr<std::function<void(Args...)>> function_;
};
