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
class RecordFields {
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
  Io& flag(bool& value) { return (*this)(value); }
  Io& text(std::string& value) { return (*this)(value); }
  Io& longText(std::string& value) { return (*this)(value); }
  Io& record(auto& value) { return (*this)(value); }
  template <class Count>
  Io& list(auto& items, auto... /*each*/) {
    return (*this)(items);
  }

 protected:
  template <class Value>
  void fieldsOf(Value& value) {
    if constexpr (std::is_same_v<Value, GoodsEntry>) {
      (*this)(value.goodsTemplateId, value.count, value.isBind, value.strengthLevel, value.stage);
    } else if constexpr (requires { typename Value::second_type; }) (*this)(value.first, value.second);
    else value.fields(static_cast<Io&>(*this));
  }
};

class RecordWriter : public RecordFields<RecordWriter> {
 public:
  static constexpr bool reading = false;
  std::string bytes;

  template <class Value>
  void field(const Value& value) {
    static_assert(!std::is_floating_point_v<Value>, "keep whole numbers");
    if constexpr (std::is_integral_v<Value> || std::is_enum_v<Value>) writeNumber(static_cast<int64_t>(value));
    else if constexpr (std::is_same_v<Value, std::string>) writeBlock(value);
    else {
      RecordWriter inner;
      if constexpr (requires { typename Value::iterator; }) {
        for (const auto& entry : value) inner.field(entry);
      } else inner.fieldsOf(const_cast<Value&>(value));
      writeBlock(inner.bytes);
    }
  }

 private:
  void writeNumber(int64_t value);
  void writeBlock(std::string_view content);
};

class RecordReader : public RecordFields<RecordReader> {
 public:
  static constexpr bool reading = true;
  explicit RecordReader(std::string_view bytes) : unread_(bytes) {}

  template <class Value>
  void field(Value& value) {
    if (unread_.empty()) return;
    if constexpr (std::is_integral_v<Value> || std::is_enum_v<Value>) value = static_cast<Value>(readNumber());
    else if constexpr (std::is_same_v<Value, std::string>) value = readBlock();
    else if constexpr (requires { typename Value::iterator; }) RecordReader(readBlock()).readEntries(value);
    else RecordReader(readBlock()).fieldsOf(value);
  }

 private:
  template <class Entries>
  void readEntries(Entries& entries) {
    if constexpr (requires { entries.clear(); }) {
      for (entries.clear(); !unread_.empty();) {
        auto entry = emptyEntry<Entries>();
        field(entry);
        entries.insert(entries.end(), std::move(entry));
      }
    } else {
      for (auto& entry : entries) field(entry);
    }
  }
  template <class Entries>
  static auto emptyEntry() {
    if constexpr (requires { typename Entries::mapped_type; })
      return std::pair<typename Entries::key_type, typename Entries::mapped_type>{};
    else return typename Entries::value_type{};
  }
  int64_t readNumber();
  std::string_view readBlock();
  std::string_view unread_;
};

}  // namespace sandbox
