#include "sandbox/server/record_format.h"

namespace sandbox {

// Each byte holds seven bits of a number, the lowest first. The eighth bit says that more bytes follow.
constexpr uint64_t VALUE_BITS = 0x7f, CONTINUATION_BIT = 0x80;

void RecordWriter::writeNumber(int64_t value) {
  auto bits = static_cast<uint64_t>(value);
  for (; bits > VALUE_BITS; bits >>= 7) bytes += static_cast<char>((bits & VALUE_BITS) | CONTINUATION_BIT);
  bytes += static_cast<char>(bits);
}

void RecordWriter::writeBlock(std::string_view content) {
  writeNumber(static_cast<int64_t>(content.size()));
  bytes += content;
}

int64_t RecordReader::readNumber() {
  uint64_t bits = 0;
  for (int shift = 0; shift < 64 && !unread_.empty(); shift += 7) {
    auto next = static_cast<uint8_t>(unread_.front());
    unread_.remove_prefix(1);
    bits |= (next & VALUE_BITS) << shift;
    if (!(next & CONTINUATION_BIT)) break;
  }
  return static_cast<int64_t>(bits);
}

std::string_view RecordReader::readBlock() {
  auto length = static_cast<size_t>(readNumber());
  auto content = unread_.substr(0, length);
  unread_.remove_prefix(content.size());
  return content;
}

}  // namespace sandbox
