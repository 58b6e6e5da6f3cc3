#include "sandbox/server/keeper.h"

namespace sandbox {

// Each byte holds seven bits of a number, the lowest first. The eighth bit says that more bytes follow.
constexpr uint64_t SEVEN_BITS = 0x7f, MORE_BITS = 0x80;

void KeepWriter::whole(int64_t value) {
  auto bits = static_cast<uint64_t>(value);
  for (; bits > SEVEN_BITS; bits >>= 7) bytes += static_cast<char>((bits & SEVEN_BITS) | MORE_BITS);
  bytes += static_cast<char>(bits);
}

void KeepWriter::block(std::string_view content) {
  whole(static_cast<int64_t>(content.size()));
  bytes += content;
}

int64_t KeepReader::whole() {
  uint64_t bits = 0;
  for (int shift = 0; shift < 64 && !rest_.empty(); shift += 7) {
    auto next = static_cast<uint8_t>(rest_.front());
    rest_.remove_prefix(1);
    bits |= (next & SEVEN_BITS) << shift;
    if (!(next & MORE_BITS)) break;
  }
  return static_cast<int64_t>(bits);
}

std::string_view KeepReader::block() {
  auto length = static_cast<size_t>(whole());
  auto content = rest_.substr(0, length);
  rest_.remove_prefix(content.size());
  return content;
}

}  // namespace sandbox
