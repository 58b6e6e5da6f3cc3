/*
 * Hashes the bytes with OpenSSL and writes the 16 bytes of the digest as 32 lowercase hex digits,
 * the upper half of each byte first.
 */
#include "engine/base/md5.h"

#include <openssl/evp.h>

#include <cstdint>

std::string md5(std::string_view bytes) {
  constexpr size_t SIZE = 16;
  uint8_t digest[SIZE] = {};
  EVP_Digest(bytes.data(), bytes.size(), digest, nullptr, EVP_md5(), nullptr);
  std::string text;
  for (uint8_t byte : digest) text += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
  return text;
}
