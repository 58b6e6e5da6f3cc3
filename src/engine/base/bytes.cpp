/*
 * Reads and writes texts with a length in front, and checks lengths and counts against the bytes
 * that are left.
 */
#include "engine/base/bytes.h"

#include "engine/base/text.h"

ByteReader ByteReader::subReader(size_t length) {
  const uint8_t* from = consume(length);
  ByteReader inner(std::span(from, from ? length : 0));
  // A failure passes inwards only: if the inner reader fails later, this one can go on.
  if (failed_) inner.fail();
  return inner;
}

bool ByteReader::takeEntries(int64_t entries) {
  // All lists share one allowance. With a limit of 100, a list of 60 leaves 40, so a following
  // list of 50 fails.
  if (entries > remainingEntries_ || (!source_ && static_cast<uint64_t>(entries) > bytesLeft())) fail();
  else remainingEntries_ -= entries;
  return !failed_;
}

void ByteReader::readText(size_t width, std::string& value) {
  if (source_) {
    value = utf8::replaceInvalid(source_->text(width));
    return;
  }
  size_t length = width == sizeof(uint16_t) ? readNumber<uint16_t>() : uint32();
  const uint8_t* from = consume(length);
  if (!from) return value.clear();
  value.assign(reinterpret_cast<const char*>(from), length);
  value = utf8::replaceInvalid(std::move(value));
}

ByteWriter& ByteWriter::text(std::string_view value) {
  // If a two-byte character fills bytes 65,534 and 65,535, the cut at 65,535 would split it, so
  // the length goes back to 65,534.
  size_t length = std::min<size_t>(value.size(), UINT16_MAX);
  while (length < value.size() && length > 0 && (value[length] & 0xC0) == 0x80) --length;
  return integer(static_cast<uint16_t>(length)).raw(value.substr(0, length));
}

ByteWriter& ByteWriter::longText(std::string_view value) { return integer(static_cast<uint32_t>(value.size())).raw(value); }
