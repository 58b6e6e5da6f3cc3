#pragma once
// Short replies from http:// addresses, as the login needs them, without the library that does everything else: it would take
// 8 MB for the rest of the session.
#include <string>
#include <string_view>

struct PlainReply {
  std::string failure;  // "" = none
  int status = 0;
  std::string body, location;  // the latter is a whole address
};

bool isPlainAddress(std::string_view url);                                   // no encryption, password, proxy or unusual character
PlainReply fetchPlain(std::string_view url, int seconds, size_t mostBytes);  // waits: for workers only
PlainReply parseReply(std::string_view url, std::string_view bytes);
