/*
 * Answers requests on a loopback port from a background thread. The constructor with `reply` wraps
 * it in a handler that reads one request and sends one answer, and hands this to the constructor
 * with `serve`, which opens the socket and starts the thread. Connections are served one after
 * another, and handlers run on the server's thread, so data they share with the test needs
 * synchronization.
 */
#pragma once
// A small web server on this machine, for tests.
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <string>
#include <thread>

class WebServer {
 public:
  // `reply` gets the path with its query, and returns the answer with status line and headers, as ok() and redirect() make it.
  explicit WebServer(std::function<std::string(const std::string& path)> reply)
      : WebServer([reply = std::move(reply)](int peer) {
          // TCP may deliver the headers in pieces, so this reads up to the blank line that ends
          // them. It does not wait for a body.
          std::string request;
          char buffer[4096];
          while (request.find("\r\n\r\n") == request.npos) {
            ssize_t count = recv(peer, buffer, sizeof buffer, 0);
            if (count <= 0) break;
            request.append(buffer, static_cast<size_t>(count));
          }
          // "GET /a?b=1 HTTP/1.1" gives pathStart 4 and the path "/a?b=1". If the peer closes
          // without sending anything, find() returns npos, npos + 1 is 0, and the path is empty.
          size_t pathStart = request.find(' ') + 1;
          std::string answer = reply(request.substr(pathStart, request.find(' ', pathStart) - pathStart));
          for (size_t sent = 0; sent < answer.size();) {
            // send() may take only a part of the answer. MSG_NOSIGNAL turns a closed peer into an
            // error instead of a SIGPIPE, which would end the test program.
            ssize_t count = send(peer, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
            if (count <= 0) break;
            sent += static_cast<size_t>(count);
          }
        }) {}
  // With this constructor, the test handles the connection itself.
  explicit WebServer(std::function<void(int peer)> serve) : listener_(socket(AF_INET, SOCK_STREAM, 0)) {
    // The port stays 0, so the system picks a free one, which getsockname() reports below.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
    listen(listener_, 8);
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this, serve = std::move(serve)] {
      for (int peer; (peer = accept(listener_, nullptr, nullptr)) >= 0; close(peer)) serve(peer);
    });
  }
  WebServer(const WebServer&) = delete;
  ~WebServer() {
    // Makes the blocked accept() fail, which ends the thread's loop. The descriptor is closed only
    // after the join, because the thread uses it until then.
    shutdown(listener_, SHUT_RDWR);
    thread_.join();
    close(listener_);
  }

  int port() const { return port_; }
  std::string url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port_) + path; }
  static std::string ok(const std::string& body) {
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\nConnection: close\r\n\r\n" + body;
  }
  static std::string redirect(const std::string& url) {
    return "HTTP/1.1 302 Found\r\nLocation: " + url + "\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";
  }

 private:
  int listener_, port_ = 0;
  std::thread thread_;
};
