/*
 * Checks the binary format that ByteWriter writes and ByteReader reads. A type lists its members
 * once in fields(), and both classes run through that same list, so the order of the calls is the
 * order of the bytes. Once a reader runs out of bytes it stays failed and gives zeros, so a caller
 * can read a whole record and ask hasFailed() at the end.
 */
#include "engine/base/bytes.h"

#include <gtest/gtest.h>

namespace {
struct Pet {
  int32_t id = 0;
  std::string name;
  void fields(auto& io) { io.int32(id).text(name); }
  friend bool operator==(const Pet&, const Pet&) = default;
};

struct Everything {
  int8_t byte = 0;
  uint8_t ubyte = 0;
  int16_t small = 0;
  int32_t whole = 0;
  uint32_t positive = 0;
  int64_t id = 0;
  bool on = false;
  std::string text, longText;
  std::vector<Pet> pets;
  std::vector<int64_t> ids;
  void fields(auto& io) {
    // Moving or retyping a call changes the format for reading and writing alike.
    io.byte(byte).ubyte(ubyte).int16(small).int32(whole).uint32(positive).number(id).boolean(on).text(text).longText(longText);
    // The type in angle brackets is that of the count before the entries. The word template is
    // needed because the type of io is not known yet.
    io.template list<int16_t>(pets);
    io.template list<uint8_t>(ids, [](auto& each, int64_t& one) { each.number(one); });
  }
  friend bool operator==(const Everything&, const Everything&) = default;
};

// The numbers show a wrong width or sign: 4000000000 does not fit a signed 32-bit integer,
// -5000000000 needs more than 32 bits, and -2 and 254 are the same byte, 0xFE.
const Everything SAMPLE{-2, 254, -300, -70000, 4000000000u, -5000000000, true, "剑", "ab", {{7, "虎"}}, {1, -1}};

std::string bytes(std::initializer_list<int> values) { return std::string(values.begin(), values.end()); }
}  // namespace

TEST(Bytes, TheFormatIsPinned) {
  ByteWriter out;
  out.record(SAMPLE);
  // Spelled out because a round trip would not notice a change made to reader and writer together.
  // The low byte comes first: -300 is 0xFED4, written D4 FE. Lengths of texts count bytes, so one
  // Chinese character has length 3.
  EXPECT_EQ(out.bytes(), bytes({0xFE,                                            // byte
                                0xFE,                                            // ubyte
                                0xD4, 0xFE,                                      // short
                                0x90, 0xEE, 0xFE, 0xFF,                          // int
                                0x00, 0x28, 0x6B, 0xEE,                          // uint
                                0x00, 0x0E, 0xFA, 0xD5, 0xFE, 0xFF, 0xFF, 0xFF,  // number
                                0x01,                                            // boolean
                                0x03, 0x00, 0xE5, 0x89, 0x91,                    // string
                                0x02, 0x00, 0x00, 0x00, 'a',  'b',               // long string
                                0x01, 0x00, 0x07, 0,    0,    0,    0x03, 0x00, 0xE8, 0x99, 0x8E, 0x02, 1,    0,
                                0,    0,    0,    0,    0,    0,    0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF}));
  ByteReader in(out.bytes());
  Everything read;
  in.record(read);
  EXPECT_EQ(read, SAMPLE);
  EXPECT_EQ(in.bytesLeft(), 0u);
  EXPECT_FALSE(in.hasFailed());
}

TEST(Bytes, OfAFlagOnlyOneMeansYes) {
  for (int value : {0, 1, 2, 255}) {
    bool isSet = false;
    ByteReader(bytes({value})).flag(isSet);
    EXPECT_EQ(isSet, value == 1) << value;
  }
}

TEST(Bytes, ACutRecordFailsAtEveryLength) {
  ByteWriter out;
  out.record(SAMPLE);
  for (size_t length = 0; length < out.bytes().size(); ++length) {
    ByteReader in(std::string_view(out.bytes()).substr(0, length));
    Everything read;
    in.record(read);
    EXPECT_TRUE(in.hasFailed()) << length;
    EXPECT_EQ(in.number(), 0);  // the reader stays failed
  }
}

TEST(Bytes, CountsFromOutsideAreNotTrusted) {
  std::vector<Pet> pets{{1, "left over"}};
  // The first count is -1 and makes an empty list without failing, so the 9 after it can be read.
  // The second claims 32,767 entries with four bytes left, which fails and leaves no entries
  // behind.
  std::string negative = bytes({0xFF, 0xFF, 9}), huge = bytes({0xFF, 0x7F, 0, 0, 0, 0});
  ByteReader none(negative);
  none.list<int16_t>(pets);
  EXPECT_TRUE(pets.empty());
  EXPECT_EQ(none.ubyte(), 9);
  ByteReader tooMany(huge);
  tooMany.list<int16_t>(pets);
  EXPECT_TRUE(pets.empty());
  EXPECT_TRUE(tooMany.hasFailed());

  ByteWriter out;  // entries beyond the range of the count are not written
  out.list<uint8_t>(std::vector<int64_t>(300), [](auto& io, int64_t& one) { io.ubyte(one); });
  // One byte for the count and 255 entries of one byte each; the other 45 are dropped.
  EXPECT_EQ(out.bytes().size(), 256u);
}

TEST(Bytes, TextsAreAlwaysValid) {
  // 0xE5 0x89 begins a character of three bytes that never ends. Each of the two bytes becomes a
  // replacement character, and the b after them survives.
  std::string broken = bytes({4, 0, 'a', 0xE5, 0x89, 'b'});
  EXPECT_EQ(ByteReader(broken).text(), "a\uFFFD\uFFFDb");
  std::string full(65533, 'x');
  ByteWriter out;
  out.text(full + "剑");  // 65,536 bytes are one too many, so the last character is left out
  EXPECT_EQ(ByteReader(out.bytes()).text(), full);
}

TEST(Bytes, APartEndsWhereItsBytesEnd) {
  std::string table = bytes({1, 2, 3, 4});
  ByteReader in(table), part = in.subReader(3);
  // Four bytes are wanted and the part has three. It must not borrow the fourth from the whole,
  // which has already moved past the part and stays usable.
  part.int32();
  EXPECT_TRUE(part.hasFailed());
  EXPECT_EQ(in.ubyte(), 4);
  // Nothing is left by now: a part of no bytes is still fine, while a part of one byte fails
  // together with the reader it comes from.
  EXPECT_FALSE(in.subReader(0).hasFailed());
  EXPECT_TRUE(in.subReader(1).hasFailed());
  EXPECT_TRUE(in.hasFailed());
}
