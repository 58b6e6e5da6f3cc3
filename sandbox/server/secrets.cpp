/*
 * Wraps the system's random source and OpenSSL for password hashes and signatures. Where going on
 * after a failure would yield predictable values, the program aborts instead.
 */
#include "sandbox/server/secrets.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <unistd.h>

#include <cstdlib>

namespace sandbox::secrets {

std::string random(int bytes) {
  std::string result(static_cast<size_t>(bytes), '\0');
  // getentropy() refuses more than 256 bytes at once, so a larger request ends here.
  if (getentropy(result.data(), result.size()) != 0) std::abort();
  return result;
}

std::string hash(std::string_view password, std::string_view salt, Effort effort) {
  constexpr int BLOCK_SIZE = 8, PARALLELISM = 1;
  constexpr uint64_t MAX_MEMORY_BYTES = 64 << 20;
  // scrypt needs about 128 * rounds * block size bytes: 128 * 16384 * 8 = 16 MB for full and 128 *
  // 16 * 8 = 16 KB for slight.
  const uint64_t rounds = effort == Effort::full ? 1 << 14 : 1 << 4;
  std::string result(32, '\0');
  int hasHashed = EVP_PBE_scrypt(password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()), salt.size(), rounds,
                                 BLOCK_SIZE, PARALLELISM, MAX_MEMORY_BYTES, reinterpret_cast<unsigned char*>(result.data()), result.size());
  if (!hasHashed) std::abort();  // otherwise every password would get the same hash
  return result;
}

std::string sign(std::string_view text, std::string_view key) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest,
       &length);
  std::string result;
  // The upper half of each byte comes first, so 0xa7 becomes "a7".
  for (unsigned i = 0; i < length; ++i)
    for (int shift : {4, 0}) result += "0123456789abcdef"[digest[i] >> shift & 15];
  return result;
}

// The sizes must match first, because CRYPTO_memcmp reads the same number of bytes from both.
bool areEqual(std::string_view a, std::string_view b) { return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0; }

}  // namespace sandbox::secrets
