#pragma once
// The one reader and the one writer for socket messages, data tables and map files. Little-endian, unpadded.
//
// A record lists its fields once, in the order in which they are sent, and both classes use that list:
//
//   struct LetterRead { int64_t letterId = 0; void fields(auto& io) { io.number(letterId); } };
//
// A reader's methods fill the variable that is passed to them or, without an argument, return the value. A writer's methods write the value
// that is passed to them.
#include <algorithm>
#include <bit>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <limits>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

static_assert(std::endian::native == std::endian::little, "numbers are copied as they lie");

template <class Io>
concept Reads = requires { requires Io::reading; };

// Supplies a reader with values instead of bytes, so that any record can be generated through its own fields(). Widths are in bytes.
struct ValueSource {
  virtual ~ValueSource() = default;
  virtual int64_t number(size_t width) = 0;
  virtual int64_t count(size_t width) = 0;     // length of a list
  virtual std::string text(size_t width) = 0;  // `width` is that of the length field
};

// Reading past the end gives 0, false or an empty text, and from then on hasFailed() is true.
class ByteReader {
 public:
  static constexpr bool reading = true;
  ByteReader() = default;
  explicit ByteReader(std::span<const uint8_t> bytes) : at_(bytes.data()), end_(at_ + bytes.size()) {}
  explicit ByteReader(std::string_view bytes) : ByteReader(std::span(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size())) {}
  explicit ByteReader(ValueSource& source) : source_(&source) {}

  void limitEntries(int64_t count) { remainingEntries_ = count; }  // limit for all lists together; with more entries, the reader fails
  bool hasFailed() const { return failed_; }
  void fail() {
    failed_ = true;
    at_ = end_;
  }
  size_t bytesLeft() const { return static_cast<size_t>(end_ - at_); }
  ByteReader subReader(size_t length);  // a reader for the next `length` bytes, for example one table of a file

  ByteReader& byte(auto& value) {
    value = static_cast<std::remove_reference_t<decltype(value)>>(byte());
    return *this;
  }
  ByteReader& ubyte(auto& value) {
    value = static_cast<std::remove_reference_t<decltype(value)>>(ubyte());
    return *this;
  }
  ByteReader& int16(auto& value) {
    value = static_cast<std::remove_reference_t<decltype(value)>>(int16());
    return *this;
  }
  ByteReader& int32(auto& value) {
    value = static_cast<std::remove_reference_t<decltype(value)>>(int32());
    return *this;
  }
  ByteReader& uint32(auto& value) {
    value = static_cast<std::remove_reference_t<decltype(value)>>(uint32());
    return *this;
  }
  ByteReader& number(auto& value) {
    value = static_cast<std::remove_reference_t<decltype(value)>>(number());
    return *this;
  }
  ByteReader& boolean(bool& value) {
    value = boolean();
    return *this;
  }
  ByteReader& flag(bool& value) {  // a byte of which only 1 means yes; servers may send any other value for no
    value = ubyte() == 1;
    return *this;
  }
  ByteReader& text(std::string& value) {
    readText(sizeof(uint16_t), value);
    return *this;
  }
  ByteReader& longText(std::string& value) {
    readText(sizeof(uint32_t), value);
    return *this;
  }

  int8_t byte() { return readNumber<int8_t>(); }
  uint8_t ubyte() { return readNumber<uint8_t>(); }
  int16_t int16() { return readNumber<int16_t>(); }
  int32_t int32() { return readNumber<int32_t>(); }
  uint32_t uint32() { return readNumber<uint32_t>(); }
  int64_t number() { return readNumber<int64_t>(); }
  bool boolean() { return ubyte() != 0; }
  std::string text() {
    std::string value;
    text(value);
    return value;
  }
  std::string longText() {
    std::string value;
    longText(value);
    return value;
  }

  template <class Record>
  ByteReader& record(Record& value) {
    value.fields(*this);
    return *this;
  }

  // Reads the count, then the entries: records with fields(), or anything that `each(io, entry)` describes. A negative count is read as 0.
  // If the count is above the number of bytes left, the reader fails before it reads an entry.
  template <class Count, class Item>
  ByteReader& list(std::vector<Item>& items) {
    return list<Count>(items, [](auto& io, Item& item) { item.fields(io); });
  }
  template <class Count, class Item, class Each>
  ByteReader& list(std::vector<Item>& items, Each each) {
    entries(items, static_cast<int64_t>(source_ ? static_cast<Count>(source_->count(sizeof(Count))) : readNumber<Count>()), each);
    return *this;
  }
  // For lists whose count the record has already read.
  template <class Item, class Each>
  ByteReader& entries(std::vector<Item>& items, int64_t count, Each each) {
    items.clear();
    if (count <= 0 || !takeEntries(count)) return *this;
    items.reserve(static_cast<size_t>(count) < 4096 ? static_cast<size_t>(count) : 4096);
    for (int64_t i = 0; i < count && !failed_; ++i) each(*this, items.emplace_back());
    return *this;
  }

 private:
  const uint8_t* consume(size_t length) {
    if (length > bytesLeft()) {
      fail();
      return nullptr;
    }
    at_ += length;
    return at_ - length;
  }
  template <class Integer>
  Integer readNumber() {
    if (source_) return static_cast<Integer>(source_->number(sizeof(Integer)));
    const uint8_t* from = consume(sizeof(Integer));
    Integer value = 0;
    if (from) std::memcpy(&value, from, sizeof value);
    return value;
  }
  bool takeEntries(int64_t entries);
  void readText(size_t width, std::string& value);  // the result is always valid UTF-8

  const uint8_t* at_ = nullptr;
  const uint8_t* end_ = nullptr;
  ValueSource* source_ = nullptr;
  int64_t remainingEntries_ = INT64_MAX;
  bool failed_ = false;
};

class ByteWriter {
 public:
  static constexpr bool reading = false;
  const std::string& bytes() const { return bytes_; }
  std::string take() { return std::move(bytes_); }

  ByteWriter& byte(auto value) { return integer(static_cast<int8_t>(value)); }
  ByteWriter& ubyte(auto value) { return integer(static_cast<uint8_t>(value)); }
  ByteWriter& int16(auto value) { return integer(static_cast<int16_t>(value)); }
  ByteWriter& int32(auto value) { return integer(static_cast<int32_t>(value)); }
  ByteWriter& uint32(auto value) { return integer(static_cast<uint32_t>(value)); }
  ByteWriter& number(auto value) { return integer(static_cast<int64_t>(value)); }
  ByteWriter& boolean(bool value) { return integer(static_cast<uint8_t>(value)); }
  ByteWriter& flag(bool value) { return boolean(value); }
  ByteWriter& text(std::string_view value);  // cut to at most 65,535 bytes, never inside a character
  ByteWriter& longText(std::string_view value);
  ByteWriter& raw(std::string_view bytes) {
    bytes_ += bytes;
    return *this;
  }

  // Writing does not change the record, but its fields() is also used for reading and is therefore not const.
  template <class Record>
  ByteWriter& record(const Record& value) {
    const_cast<Record&>(value).fields(*this);
    return *this;
  }
  template <class Count, class Item>
  ByteWriter& list(const std::vector<Item>& items) {
    return list<Count>(items, [](auto& io, Item& item) { item.fields(io); });
  }
  template <class Count, class Item, class Each>
  ByteWriter& list(const std::vector<Item>& items, Each each) {
    // Entries above the greatest number that Count can hold are left out.
    auto count = static_cast<Count>(std::min<uint64_t>(items.size(), std::numeric_limits<Count>::max()));
    return integer(count).entries(items, static_cast<int64_t>(count), each);
  }
  template <class Item, class Each>
  ByteWriter& entries(const std::vector<Item>& items, int64_t count, Each each) {
    for (int64_t i = 0; i < count && i < static_cast<int64_t>(items.size()); ++i)
      each(*this, const_cast<Item&>(items[static_cast<size_t>(i)]));
    return *this;
  }

 private:
  template <class Integer>
  ByteWriter& integer(Integer value) {
    char bytes[sizeof value];
    std::memcpy(bytes, &value, sizeof value);
    bytes_.append(bytes, sizeof value);
    return *this;
  }
  std::string bytes_;
};
