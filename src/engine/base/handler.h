#pragma once
// Holds one callback, such as the tap handler of a button. An empty one does nothing. While the callback runs, it may be replaced, and the
// object that holds it may be destroyed.
#include <concepts>
#include <functional>
#include <memory>

template <class... Args>
class Handler {
  using Function = std::function<void(Args...)>;

 public:
  Handler() = default;
  Handler(std::convertible_to<Function> auto function) {
    if (Function made = std::move(function)) function_ = std::make_shared<Function>(std::move(made));
  }
  explicit operator bool() const { return function_ != nullptr; }
  void operator()(Args... args) const {
    if (auto function = function_) (*function)(args...);
  }

 private:
  std::shared_ptr<Function> function_;
};
