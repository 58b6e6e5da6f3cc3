#pragma once
// The format in which the server saves records. A record is a struct that lists its fields one by one, as a message does, or in one call:
//
//   void fields(auto& io) { io(level, name, boughtByItem); }
//
// Fields are numbers, enums, strings, records, and vectors, arrays, sets, maps and pairs of those. Every record stores its length, so new
// fields can be added at the end of any record: they keep their defaults when an older record is read. A field that is no longer needed
// keeps its place as `int unused`, or as a string if it was a list or a record.
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "data/static/hero/property_info.h"

namespace sandbox {

// Accepts the calls in a message's fields(), such as io.int16(). In storage every number takes only as many bytes as it needs.
template <class Io>
class KeeperWords {
 public:
  Io& operator()(auto&... values) {
    auto& io = static_cast<Io&>(*this);
    (io.field(values), ...);
    return io;
  }
  Io& byte(auto& value) { return (*this)(value); }
  Io& ubyte(auto& value) { return (*this)(value); }
  Io& int16(auto& value) { return (*this)(value); }
  Io& int32(auto& value) { return (*this)(value); }
  Io& uint32(auto& value) { return (*this)(value); }
  Io& number(auto& value) { return (*this)(value); }
  Io& boolean(bool& value) { return (*this)(value); }
  Io& text(std::string& value) { return (*this)(value); }
  Io& longText(std::string& value) { return (*this)(value); }
  Io& record(auto& value) { return (*this)(value); }
  template <class Count>
  Io& list(auto& items, auto... /*each*/) {
    return (*this)(items);
  }

 protected:
  template <class Value>
  void parts(Value& value) {
    if constexpr (std::is_same_v<Value, GoodsEntry>) {
      (*this)(value.goodsTemplateId, value.count, value.isBind, value.strengthLevel, value.stage);
    } else if constexpr (requires { typename Value::second_type; }) (*this)(value.first, value.second);
    else value.fields(static_cast<Io&>(*this));
  }
};

class KeepWriter : public KeeperWords<KeepWriter> {
 public:
  static constexpr bool reading = false;
  std::string bytes;

  template <class Value>
  void field(const Value& value) {
    static_assert(!std::is_floating_point_v<Value>, "keep whole numbers");
    if constexpr (std::is_integral_v<Value> || std::is_enum_v<Value>) whole(static_cast<int64_t>(value));
    else if constexpr (std::is_same_v<Value, std::string>) block(value);
    else {
      KeepWriter inner;
      if constexpr (requires { typename Value::iterator; }) {
        for (const auto& entry : value) inner.field(entry);
      } else inner.parts(const_cast<Value&>(value));
      block(inner.bytes);
    }
  }

 private:
  void whole(int64_t value);
  void block(std::string_view content);
};

class KeepReader : public KeeperWords<KeepReader> {
 public:
  static constexpr bool reading = true;
  explicit KeepReader(std::string_view bytes) : rest_(bytes) {}

  template <class Value>
  void field(Value& value) {
    if (rest_.empty()) return;
    if constexpr (std::is_integral_v<Value> || std::is_enum_v<Value>) value = static_cast<Value>(whole());
    else if constexpr (std::is_same_v<Value, std::string>) value = block();
    else if constexpr (requires { typename Value::iterator; }) KeepReader(block()).readEntries(value);
    else KeepReader(block()).parts(value);
  }

 private:
  template <class All>
  void readEntries(All& all) {
    if constexpr (requires { all.clear(); }) {
      for (all.clear(); !rest_.empty();) {
        auto entry = emptyEntry<All>();
        field(entry);
        all.insert(all.end(), std::move(entry));
      }
    } else {
      for (auto& entry : all) field(entry);
    }
  }
  template <class All>
  static auto emptyEntry() {
    if constexpr (requires { typename All::mapped_type; }) return std::pair<typename All::key_type, typename All::mapped_type>{};
    else return typename All::value_type{};
  }
  int64_t whole();
  std::string_view block();
  std::string_view rest_;
};

}  // namespace sandbox
