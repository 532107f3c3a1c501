#include "engine/transfer.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <mutex>
#include <thread>

#include "engine/files.h"
#include "engine/world.h"

namespace engine {
namespace {

using testing::HasSubstr, testing::Not;

// Answers on this device by the path that is asked for, one connection after another.
class Server {
 public:
  Server() : socket_(::socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_ANY);
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    if (::bind(socket_, plain, size) != 0 || ::listen(socket_, 8) != 0 ||
        ::getsockname(socket_, plain, &size) != 0)
      throw std::runtime_error("no server");
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this] {
      while (true) {
        const int client = ::accept(socket_, nullptr, nullptr);
        if (client < 0) return;
        answer(client);
        ::close(client);
      }
    });
  }
  ~Server() {
    ::shutdown(socket_, SHUT_RDWR);
    thread_.join();
    ::close(socket_);
  }
  std::string address(const std::string& path, const std::string& host = "127.0.0.1") const {
    return "http://" + host + ':' + std::to_string(port_) + path;
  }
  std::string asked() {
    std::lock_guard lock(mutex_);
    return asked_;
  }
  std::atomic<char> version =
      '1';  // of /breaks; '<' is the page of a network that wants its guests to sign in

 private:
  void answer(int client) {
    std::string text;
    char part[4096];
    const auto read = [&] {
      const ssize_t count = ::recv(client, part, sizeof part, 0);
      if (count > 0) text.append(part, count);
      return count > 0;
    };
    while (text.find("\r\n\r\n") == text.npos && read()) {
    }
    const size_t body = text.find("\r\n\r\n") + 4, length = text.find("Content-Length: ");
    while (length < body && text.size() < body + std::stoul(text.substr(length + 16)) && read()) {
    }
    {
      std::lock_guard lock(mutex_);
      asked_ = text;
    }
    const auto at = [&](std::string_view path) { return text.find(' ' + std::string(path) + ' ') < 10; };
    std::string reply = "HTTP/1.1 200 OK\r\nX-Kind: Test \r\nConnection: close\r\nContent-Length: 5\r\n\r\n";
    if (at("/missing"))
      reply = "HTTP/1.1 404 Not Found\r\nConnection: close\r\nContent-Length: 0\r\n\r\n";
    else if (at("/moved"))
      reply = "HTTP/1.1 302 Found\r\nLocation: /ok\r\nConnection: close\r\nContent-Length: 0\r\n\r\n";
    else if (at("/moved_near"))
      reply = "HTTP/1.1 302 Found\r\nLocation: " + address("/ok", "127.0.0.3") +
              "\r\nConnection: close\r\nContent-Length: 0\r\n\r\n";
    else if (at("/one_piece") || at("/two_pieces"))
      reply = std::string("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n2\r\nhe\r\n") +
              (at("/two_pieces") ? "2\r\nll\r\n" : "");
    else if (at("/packed_twice"))
      reply = "HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Encoding: gzip\r\n\r\n";
    else if (at("/endless_headers"))
      for (reply = "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n0\r\n"; reply.size() < 1 << 20;)
        reply += "a: " + std::string(1000, 'a') + "\r\n";
    else if (at("/large"))
      reply = "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n" + std::string(3'000'000, 'a');
    else if (at("/breaks") && version == '<')
      reply = "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n\n<p>Room?";
    else if (at("/breaks")) {  // after two letters each time
      const std::string tag = std::string("\"") + version.load() + '"';
      const size_t range = text.find("Range: bytes=");
      const size_t start =
          text.find("If-Range: " + tag) == text.npos ? 0 : std::stoul(text.substr(range + 13));
      reply = std::string(start > 0 ? "HTTP/1.1 206 Partial Content" : "HTTP/1.1 200 OK") +
              "\r\nETag: " + tag + "\r\nContent-Length: " + std::to_string(5 - start) + "\r\n\r\n" +
              std::string(version == '1' ? "hello" : "HELLO").substr(start, 2);
    } else if (at("/half"))
      reply += "he";
    else if (!text.starts_with("HEAD"))
      reply += "hello";
    if (at("/silent"))
      while (read()) {
      }
    else
      ::send(client, reply.data(), reply.size(), MSG_NOSIGNAL);
  }

  int socket_, port_ = 0;
  std::mutex mutex_;
  std::string asked_;
  std::thread thread_;
};

struct TransferTest : testing::Test {
  Server server;
  World world;
  Request to(const std::string& path) const { return {.address = server.address(path), .budget = webReply}; }
  Transfer run(Request request, bool cancel = false) {
    const Transfer transfer = Transfer::start(std::move(request));
    if (cancel) transfer.cancel();
    while (!transfer.done()) {
      world.frame(0.001);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return transfer;
  }
};

TEST_F(TransferTest, OfUnknownLengthStillShowsThatMoreHasCome) {
  EXPECT_LT(run(to("/one_piece")).progress(), run(to("/two_pieces")).progress());
}

TEST_F(TransferTest, TellsApartWhatWentWrong) {
  const struct {
    std::string address;
    int status;
    float progress;
    Ending ending;
    const char* error;
  } cases[] = {
      {server.address("/ok"), 200, 1, Ending::whole, ""},
      {server.address("/moved"), 200, 1, Ending::whole, ""},
      {server.address("/missing"), 404, 1, Ending::refused, "404 Not Found"},
      {server.address("/half"), 200, 0.4f, Ending::brokenOff, "partial"},
      {server.address("/silent"), 0, 0, Ending::nothingCame, "imeout"},
      {"http://127.0.0.1:1/", 0, 0, Ending::nothingCame, "connect"},
      {"file:///etc/hostname", 0, 0, Ending::nothingCame, "protocol"},
      {"", 0, 0, Ending::nothingCame, "URL"},
  };
  for (const auto& [address, status, progress, ending, error] : cases) {
    const Transfer transfer =
        run({.address = address, .budget = webReply.within(address.ends_with("silent") ? 0.002f : 30)});
    EXPECT_EQ(transfer.status(), status) << address;
    EXPECT_FLOAT_EQ(transfer.progress(), progress) << address;
    EXPECT_EQ(transfer.ending(), ending) << address;
    EXPECT_THAT(transfer.error(), HasSubstr(error)) << address;
    EXPECT_EQ(transfer.error().empty(), *error == 0) << address;
  }
  EXPECT_EQ(run(to("/silent"), true).error(), "cancelled");
}

TEST_F(TransferTest, EndsWhatNoBudgetWouldCount) {
  EXPECT_EQ(run(to("/packed_twice")).error(), "it is packed several times");
  EXPECT_EQ(run(to("/endless_headers")).error(), "too many headers");
}

TEST_F(TransferTest, RepliesThatAreHeldTogetherTakeOnlySoMuch) {
  run(to("/ok"));  // the servers' network, in which players' addresses may lie then
  const Request large{.address = server.address("/large"), .budget = playerPicture};
  std::vector<Transfer> held;
  while (held.size() < 40 && (held.empty() || held.back().error().empty())) held.push_back(run(large));
  EXPECT_EQ(held.size(), 23u);
  EXPECT_EQ(held.back().error(), "too much comes at once");
  EXPECT_EQ(run(to("/large")).error(), "") << "the game's servers are not held up";
  held.clear();
  EXPECT_EQ(run(large).error(), "");
}

TEST_F(TransferTest, SendsFormsBodiesAndHeaders) {
  const Transfer form = run({.address = server.address("/a b"),
                             .budget = webReply,
                             .headers = {{"X-Own", "1"}},
                             .form = {{"user", "7"}, {"name", "a &\xc3\xa9"}, {"none", ""}}});
  EXPECT_EQ(form.text(), "hello");
  EXPECT_EQ(form.header("x-kind"), "Test");
  const std::string asked = server.asked();
  EXPECT_THAT(asked, HasSubstr("POST /a%20b HTTP"));
  EXPECT_THAT(asked, HasSubstr("X-Own: 1\r\n"));
  EXPECT_THAT(asked, HasSubstr("Content-Type: application/x-www-form-urlencoded\r\n"));
  EXPECT_THAT(asked, HasSubstr("\r\n\r\nuser=7&name=a%20%26%c3%a9&none="));

  run({.address = server.address("/ok"),
       .budget = webReply,
       .headers = {{"Content-Type", "text/json"}},
       .body = "{\"a\":1}"});
  EXPECT_THAT(server.asked(), HasSubstr("Content-Type: text/json\r\n"));
  EXPECT_THAT(server.asked(), HasSubstr("\r\n\r\n{\"a\":1}"));
  const Transfer head =
      run({.address = server.address("/ok"), .budget = receipt, .method = Request::Method::head});
  EXPECT_EQ(head.header("Content-Length"), "5");
  EXPECT_EQ(head.text(), "");
  EXPECT_EQ(head.progress(), 1);
}

TEST_F(TransferTest, OnlyAWholeReplyReplacesAFile) {
  const std::string folder = testing::TempDir() + "transfer_test" + std::to_string(getpid()),
                    file = folder + "/kept";
  const auto kept = [&] {
    const auto bytes = files::read(file).value_or(std::vector<uint8_t>());
    return std::string(bytes.begin(), bytes.end());
  };
  const auto fetch = [&](const std::string& path, const std::string& to, size_t most = 1000) {
    return run({.address = server.address(path), .budget = {most, 30, AddressFrom::servers}, .file = to})
        .error();
  };
  EXPECT_EQ(fetch("/ok", file), "");
  EXPECT_EQ(kept(), "hello");
  files::write(file, std::vector<uint8_t>{'o', 'l', 'd'});
  EXPECT_NE(fetch("/half", file), "");
  EXPECT_NE(fetch("/missing", file), "");
  EXPECT_EQ(fetch("/ok", file, 75), "more than 75 bytes");
  EXPECT_EQ(kept(), "old");
  EXPECT_NE(fetch("/ok", file + "/below"), "");
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1);
  std::filesystem::remove_all(folder);
}

TEST_F(TransferTest, AfterABrokenLineAFileGoesOnWhereItWasUnlessItHasChanged) {
  const std::string folder = testing::TempDir() + "transfer_test" + std::to_string(getpid());
  std::string file = folder + "/kept";
  const auto fetched = [&](const std::string& path) {
    const Transfer transfer = run({.address = server.address(path), .budget = contentFile, .file = file});
    const auto bytes = files::read(file).value_or(std::vector<uint8_t>());
    return std::to_string(transfer.kept()) + std::string(bytes.begin(), bytes.end());
  };
  EXPECT_EQ(fetched("/breaks"), "2");
  // What is known of it stands in the file alone, and so outlasts the program.
  std::filesystem::rename(file + ".part", folder + "/moved.part");
  file = folder + "/moved";
  for (const char* state : {"4", "0hello", "2hello"}) EXPECT_EQ(fetched("/breaks"), state);
  server.version = '<';
  EXPECT_EQ(fetched("/breaks"), "2hello");
  server.version = '1';
  EXPECT_EQ(fetched("/breaks"), "4hello");
  server.version = '2';
  for (const char* state : {"2hello", "4hello", "0HELLO", "2HELLO"}) EXPECT_EQ(fetched("/breaks"), state);
  std::filesystem::remove(file + ".part");
  EXPECT_EQ(fetched("/breaks"), "2HELLO");
  std::filesystem::remove_all(folder);
}

// 127.0.0.2 and 127.0.0.3 are this device, too, but none of the game's servers.
TEST_F(TransferTest, WhatPlayersChooseLeadsNowhereIntoTheOwnNetwork) {
  const auto askFor = [&](const std::string& address) {
    return run({.address = address, .budget = playerPicture}).text();
  };
  ASSERT_EQ(run(to("/ok")).text(), "hello");
  EXPECT_EQ(askFor(server.address("/ok")), "hello") << "the game's server is here, too";
  // A router that has taken a server's place while the line was down.
  run({.address = server.address("/missing", "127.0.0.2"), .budget = webReply});
  run(to("/moved_near"));
  const std::string before = server.asked();
  for (const char* host :
       {"127.0.0.2", "0.0.0.0", "[::ffff:127.0.0.2]", "2130706434", "admin:admin@127.0.0.1"})
    EXPECT_EQ(askFor(server.address("/ok", host)), "") << host;
  EXPECT_EQ(server.asked(), before);
  for (const char* host : {"[64:ff9b::192.168.0.1]", "[2002:c0a8:0001::1]", "[fec0::1]"})
    EXPECT_EQ(run({.address = server.address("/ok", host), .budget = playerPicture}).error(),
              "a player's address leads into the own network")
        << host;
  EXPECT_EQ(askFor(server.address("/moved_near")), "");
  EXPECT_THAT(server.asked(), HasSubstr("/moved_near"));

  ::setenv("http_proxy", server.address("").c_str(), 1);  // would go there for us
  EXPECT_EQ(askFor(server.address("/by_proxy", "127.0.0.2")), "");
  ::unsetenv("http_proxy");
  EXPECT_THAT(server.asked(), Not(HasSubstr("/by_proxy")));
}

TEST_F(TransferTest, GoesThroughTheProxyUnlessItLeadsToThisDevice) {
  ::setenv("http_proxy", server.address("").c_str(), 1);
  run({.address = "http://example.invalid/ok", .budget = webReply});
  EXPECT_THAT(server.asked(), HasSubstr("GET http://example.invalid/ok "));
  for (const std::string host : {"127.0.0.1", "127.0.0.2", "localhost"}) {
    run({.address = server.address('/' + host, host), .budget = webReply});
    EXPECT_THAT(server.asked(), testing::StartsWith("GET /" + host + ' '));
  }
  ::unsetenv("http_proxy");
}

TEST_F(TransferTest, ARoutineWaitsForIt) {
  std::string got;
  const RoutineHandle waiting = startFree([](std::string address, std::string* got) -> Routine {
    const Transfer transfer = Transfer::start({.address = address, .budget = webReply});
    co_await transfer;
    *got = transfer.text();
  }(server.address("/ok"), &got));
  while (!waiting.done()) world.frame(0.001);
  EXPECT_EQ(got, "hello");
}

}  // namespace
}  // namespace engine
