#include <gtest/gtest.h>
#include <openssl/err.h>
#include <openssl/ssl.h>

#include "engine/services/fetch.h"
#include "engine/services/services.h"
#include "tests/support/log_capture.h"
#include "tests/support/steps.h"
#include "tests/support/web_server.h"

namespace {
std::string get(const std::string& url) {
  Owner owner;
  std::string answer = "nothing came";
  http::get(url, owner, [&](std::string body) { answer = std::move(body); });
  EXPECT_EQ(answer, "nothing came");  // the reply never comes inside the call
  runServicesUntil([&] { return answer != "nothing came"; });
  return answer;
}
}  // namespace

struct Http : testing::Test {
  ~Http() override {
    http::setLimits({});
    http::setTestServer({});
    unsetenv("http_proxy");
  }
};

TEST_F(Http, ReturnsTheBodyOrNothingAfterAFailure) {
  LogCapture log;
  http::setLimits({.maxBytes = 1000});
  setenv("http_proxy", "http://127.0.0.1:1", 1);  // must not be used for addresses on this machine
  WebServer server([&](const std::string& path) {
    if (path == "/list.txt?name=%E5%89%91%26") return WebServer::ok("剑&");
    if (path == "/moved") return WebServer::redirect("/list.txt?name=%E5%89%91%26");
    if (path == "/to-a-file") return WebServer::redirect("file:///etc/hostname");
    if (path == "/long") return "HTTP/1.1 200 OK\r\n\r\n" + std::string(1001, 'x');
    if (path == "/cut") return std::string("HTTP/1.1 200 OK\r\ncontent-length: 9\r\n\r\nhalf");
    if (path == "/no-web") return std::string("hello\r\n\r\n");
    if (path == "/slow") sleep(2);
    return std::string("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\nConnection: close\r\n\r\ngone");
  });
  struct {
    std::string url, body;
  } cases[] = {
      {server.url("/list.txt?name=" + http::escape("剑&")), "剑&"},
      {server.url("/moved"), "剑&"},
      {server.url("/to-a-file"), ""},
      {server.url("/long"), ""},
      {server.url("/cut"), ""},
      {server.url("/no-web"), ""},
      {server.url("/moved HTTP/1.0\r\nForged: header"), ""},
      {"http://127.0.0.1:1/", ""},
      {server.url("/gone?token=secret#secret"), ""},
      {"http://user:secret@127.0.0.1:1/", ""},
      {"file:///etc/hostname", ""},
      {"", ""},
  };
  for (auto& one : cases) EXPECT_EQ(get(one.url), one.body) << one.url;
  http::setLimits({.maxSeconds = 1});
  EXPECT_EQ(get(server.url("/slow")), "");
  EXPECT_TRUE(log.has("/gone: "));
  EXPECT_TRUE(log.has("status 404"));
  EXPECT_FALSE(log.has("secret"));
}

TEST_F(Http, GivesUpAReplyThatArrivesTooSlowly) {
  LogCapture log;
  WebServer server([](int peer) {
    constexpr std::string_view HEAD = "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\n";
    send(peer, HEAD.data(), HEAD.size(), MSG_NOSIGNAL);
    for (int i = 0; i < 50 && send(peer, "ab", 2, MSG_NOSIGNAL) == 2; ++i) usleep(100000);
  });
  auto take = [](std::string_view) { return true; };
  EXPECT_FALSE((Fetch{.url = server.url("/c539.zip"), .maxBytes = 1000, .onData = take, .maxSlowSeconds = 1}.run()));
}

TEST_F(Http, AnEndedOwnerGetsNoReply) {
  bool hasAnswer = false;
  auto owner = std::make_unique<Owner>();
  http::setTestServer([](std::string_view url) { return std::string(url); });
  http::get("a", *owner, [&](std::string) { hasAnswer = true; });
  owner.reset();
  EXPECT_EQ(get("b"), "b");  // replies come in order, so the one to "a" would have come before
  EXPECT_FALSE(hasAnswer);
}

TEST_F(Http, RefusesAServerWithoutATrustedCertificate) {
  LogCapture log;
  EVP_PKEY* key = EVP_EC_gen("P-256");
  X509* certificate = X509_new();
  X509_gmtime_adj(X509_getm_notBefore(certificate), -60);
  X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
  X509_set_pubkey(certificate, key);
  X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"),
                             -1, -1, 0);
  X509_set_issuer_name(certificate, X509_get_subject_name(certificate));
  X509_sign(certificate, key, EVP_sha256());
  SSL_CTX* context = SSL_CTX_new(TLS_server_method());
  ASSERT_TRUE(SSL_CTX_use_certificate(context, certificate));
  ASSERT_TRUE(SSL_CTX_use_PrivateKey(context, key));
  int refusal = 0;
  {
    WebServer server([&](int peer) {
      SSL* ssl = SSL_new(context);
      SSL_set_fd(ssl, peer);
      char request[1024];
      if (SSL_accept(ssl) != 1 || SSL_read(ssl, request, sizeof request) <= 0) refusal = ERR_GET_REASON(ERR_get_error());
      SSL_free(ssl);
    });
    EXPECT_EQ(get("https://localhost:" + std::to_string(server.port()) + "/"), "");
  }
  EXPECT_EQ(refusal, SSL_R_TLSV1_ALERT_UNKNOWN_CA);
  SSL_CTX_free(context);
  X509_free(certificate);
  EVP_PKEY_free(key);
}
