#pragma once
// An object and its member function: a callback that can be compared with others, for example to remove it.
#include <array>
#include <cstring>
#include <tuple>
#include <type_traits>
#include <utility>

#include "engine/base/ref.h"

// Two Methods are equal if they have the same object and function. The function may take fewer arguments than the caller passes; the last
// ones are then left out.
template <class... Args>
class Method {
 public:
  template <class Object, class Class, class... Taken>
  Method(void (Class::*function)(Taken...), Object* target) : target_(static_cast<Class*>(target)) {
    static_assert(std::is_base_of_v<Owner, Object>, "a listener is an Owner, so that it goes when its target dies");
    static_assert(sizeof...(Taken) <= sizeof...(Args), "the function asks for more than the caller gives");
    static_assert(sizeof(function) <= sizeof(Bytes));
    lifeLine_ = target->lifeLine();
    std::memcpy(function_.data(), &function, sizeof function);
    invoke_ = &invoke<Class, Taken...>;
  }

  bool isAlive() const { return lifeLine_.isAlive(); }
  void operator()(Args... args) const {
    if (isAlive()) invoke_(target_, function_, args...);
  }
  friend bool operator==(const Method& a, const Method& b) {
    return a.target_ == b.target_ && a.invoke_ == b.invoke_ && a.function_ == b.function_;
  }

 private:
  using Bytes = std::array<unsigned char, 2 * sizeof(void*)>;

  template <class Class, class... Taken>
  static void invoke(void* target, const Bytes& bytes, Args... args) {
    void (Class::*function)(Taken...);
    std::memcpy(&function, bytes.data(), sizeof function);
    auto arguments = std::forward_as_tuple(args...);
    [&]<size_t... I>(std::index_sequence<I...>) {
      (static_cast<Class*>(target)->*function)(std::get<I>(arguments)...);
    }(std::index_sequence_for<Taken...>{});
  }

  void* target_;
  Bytes function_{};
  void (*invoke_)(void*, const Bytes&, Args...);
  LifeLine lifeLine_;
};
