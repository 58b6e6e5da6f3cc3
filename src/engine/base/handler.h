#pragma once
// The one handler of an event. It may be replaced, or its owner disposed of, while it runs.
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
    if (auto held = function_) (*held)(args...);
  }

 private:
  std::shared_ptr<std::function<void(Args...)>> function_;
};
