#include "servers/network.h"

#include <netinet/tcp.h>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/http/parser.hpp>
#include <boost/beast/http/status.hpp>
#include <boost/beast/http/string_body.hpp>
#include <utility>
#include <vector>

namespace servers {

namespace {

namespace asio = boost::asio;
namespace http = boost::beast::http;
using asio::ip::tcp;
using Error = boost::system::error_code;

class TcpSocket final : public Socket, public std::enable_shared_from_this<TcpSocket> {
 public:
  using Clock = std::chrono::steady_clock;
  Clock::time_point heardAt = Clock::now();
  bool isHttp = false, isDead = false;

  explicit TcpSocket(tcp::socket socket) : socket_(std::move(socket)) {
    Error ignored;
    socket_.set_option(tcp::no_delay(true), ignored);
  }

  // Goes on after `close` until the other side closes too: unread bytes would turn the end into a reset.
  void read() {
    socket_.async_read_some(asio::buffer(in_), [self = shared_from_this()](Error error, size_t count) {
      if (error) return self->end();
      self->heardAt = Clock::now();
      if (!self->closing_ && self->received) self->received({self->in_.data(), count});
      self->read();
    });
  }

  void write(std::span<const uint8_t> bytes) override {
    if (closing_) return;
    waiting_.insert(waiting_.end(), bytes.begin(), bytes.end());
    flush();
  }

  void close() override {
    if (std::exchange(closing_, true)) return;
    flush();
    asio::post(socket_.get_executor(), [self = shared_from_this()] { self->tellEnd(); });
  }

  void cut() override {
    closing_ = true;
    Error ignored;
    socket_.set_option(asio::socket_base::linger(true, 0), ignored);
    socket_.close(ignored);
  }

  uint16_t clientPort() const {
    Error none;
    return socket_.remote_endpoint(none).port();
  }

 private:
  void flush() {
    if (!out_.empty()) return;
    Error ignored;
    if (waiting_.empty() && closing_) socket_.shutdown(tcp::socket::shutdown_send, ignored);
    if (waiting_.empty()) return;
    out_.swap(waiting_);
    asio::async_write(socket_, asio::buffer(out_), [self = shared_from_this()](Error error, size_t) {
      self->out_.clear();
      if (error)
        self->end();
      else
        self->flush();
    });
  }

  void end() {
    closing_ = true;
    Error ignored;
    socket_.close(ignored);
    tellEnd();
  }

  void tellEnd() {
    received = nullptr;
    if (const auto tell = std::exchange(ended, nullptr)) tell();
  }

  tcp::socket socket_;
  std::array<uint8_t, 16384> in_;
  std::vector<uint8_t> out_, waiting_;
  bool closing_ = false;
};

// How long the client's end of a connection waits for a sign of the other side. That time goes by the real clock, so it
// is only asked for here, and passes by the game's.
double patienceOf(uint16_t clientPort) {
  constexpr int files = 1024;
  for (int file = 0; file < files; ++file) {
    sockaddr_in own{};
    socklen_t size = sizeof own;
    if (::getsockname(file, reinterpret_cast<sockaddr*>(&own), &size) != 0 ||
        ntohs(own.sin_port) != clientPort)
      continue;
    unsigned milliseconds = 0;
    size = sizeof milliseconds;
    ::getsockopt(file, IPPROTO_TCP, TCP_USER_TIMEOUT, &milliseconds, &size);
    if (milliseconds > 0) return milliseconds / 1000.0;
  }
  constexpr double usual = 924;  // the system's own limit
  return usual;
}

std::string written(const HttpReply& reply, bool withBody, bool isLast) {
  std::string text = "HTTP/1.1 " + std::to_string(reply.status) + ' ' +
                     std::string(http::obsolete_reason(http::int_to_status(reply.status))) +
                     (isLast ? "\r\nConnection: close" : "") + "\r\nContent-Type: " + reply.contentType +
                     "\r\nContent-Length: " + std::to_string(reply.body.size()) + "\r\n";
  for (const auto& [name, value] : reply.headers) text += name + ": " + value + "\r\n";
  text += "\r\n";
  if (withBody) text.append(reply.body, 0, reply.cutAfter.value_or(std::string::npos));
  return text;
}

// One request and its reply. Without one the connection is closed when nobody holds this any more.
class Exchange : public std::enable_shared_from_this<Exchange> {
 public:
  Exchange(std::shared_ptr<Socket> socket, Network::Serve serve)
      : socket_(std::move(socket)), serve_(std::move(serve)) {
    parser_.body_limit(largestBody);
    parser_.header_limit(largestHeader);
    socket_->ended = [isAwaited = isAwaited_] { *isAwaited = false; };
  }
  ~Exchange() {
    if (!isAnswered_) socket_->close();
  }

  // True once the request is whole, or never will be.
  bool take(std::span<const uint8_t> bytes) {
    unread_.append(bytes.begin(), bytes.end());
    while (!unread_.empty() && !parser_.is_done()) {
      Error error;
      unread_.erase(0, parser_.put(asio::buffer(unread_), error));
      if (error == http::error::need_more) return false;
      if (error) {
        respond({.status = 400});
        return true;
      }
    }
    if (!parser_.is_done()) return false;
    serve_(request(), [self = shared_from_this()](const HttpReply& reply) { self->respond(reply); });
    return true;
  }

 private:
  static constexpr size_t largestBody = 16 << 20, largestHeader = 64 << 10;

  HttpRequest request() {
    auto& parsed = parser_.get();
    HttpRequest request{std::string(parsed.method_string()),
                        std::string(parsed.target()),
                        std::move(parsed.body()),
                        {},
                        isAwaited_};
    const auto& line = static_cast<TcpSocket&>(*socket_);
    if (line.isDead) request.givenUpAfter = patienceOf(line.clientPort());
    for (const auto& field : parsed) {
      std::string name(field.name_string());
      for (char& letter : name) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
      request.headers[name] = std::string(field.value());
    }
    return request;
  }

  void respond(const HttpReply& reply) {
    if (reply.isLost) return;
    isAnswered_ = true;
    *isAwaited_ = false;
    const bool isLast = !parser_.is_done() || !parser_.get().keep_alive() || reply.cutAfter;
    const std::string text = written(reply, parser_.get().method() != http::verb::head, isLast);
    socket_->write({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    if (isLast) socket_->close();
  }

  std::shared_ptr<Socket> socket_;
  Network::Serve serve_;
  bool isAnswered_ = false;
  http::request_parser<http::string_body> parser_;
  std::string unread_;
  std::shared_ptr<bool> isAwaited_ = std::make_shared<bool>(true);
};

class Listener {
 public:
  using Accept = std::function<void(std::shared_ptr<TcpSocket>)>;

  Listener(asio::io_context& context, uint16_t port, Accept accept)
      : acceptor_(context), accept_(std::move(accept)), port_(port) {
    open(true);
  }
  uint16_t port() const { return port_; }

  void open(bool accepting) {
    acceptor_.close();
    acceptor_.open(tcp::v4());
    acceptor_.set_option(tcp::acceptor::reuse_address(true));
    acceptor_.bind({asio::ip::address_v4::loopback(), port_});
    port_ = acceptor_.local_endpoint().port();
    if (!accepting) return;
    acceptor_.listen();
    next();
  }

 private:
  void next() {
    acceptor_.async_accept([this](Error error, tcp::socket accepted) {
      if (error == asio::error::operation_aborted || error == asio::error::invalid_argument) return;
      next();
      if (error) return;
      const auto socket = std::make_shared<TcpSocket>(std::move(accepted));
      accept_(socket);
      socket->read();
    });
  }

  tcp::acceptor acceptor_;
  Accept accept_;
  uint16_t port_;
};

}  // namespace

struct Network::Inside {
  asio::io_context context{1};
  std::map<uint16_t, std::unique_ptr<Listener>> listeners;
  std::vector<std::weak_ptr<TcpSocket>> sockets;

  // Systems allow a program only so many. Before there are too many, who has said nothing for the longest time gives
  // way.
  void keep(const std::shared_ptr<TcpSocket>& socket) {
    constexpr size_t most = 500;
    std::erase_if(sockets, [](const auto& known) { return known.expired(); });
    if (sockets.size() >= most) {
      const auto silent =
          std::ranges::min(sockets, {}, [](const auto& known) { return known.lock()->heardAt; }).lock();
      silent->heardAt = TcpSocket::Clock::time_point::max();  // it stays here until its callbacks are done
      silent->cut();
    }
    sockets.push_back(socket);
  }
};

Network::Network() : inside_(new Inside) {}

// A socket and its callbacks may hold each other.
Network::~Network() {
  for (const auto& known : inside_->sockets)
    if (const auto socket = known.lock()) {
      socket->ended = nullptr;
      socket->cut();
      socket->received = nullptr;
    }
}

uint16_t Network::listen(uint16_t port, Accept accept) {
  auto listener = std::make_unique<Listener>(inside_->context, port, [this, accept](auto socket) {
    inside_->keep(socket);
    accept(std::move(socket));
  });
  port = listener->port();
  inside_->listeners[port] = std::move(listener);
  return port;
}

uint16_t Network::serve(uint16_t port, Serve serve) {
  return listen(port, [serve](const std::shared_ptr<Socket>& socket) {
    static_cast<TcpSocket&>(*socket).isHttp = true;
    socket->received = [serve, socket, exchange = std::shared_ptr<Exchange>()](auto bytes) mutable {
      if (!exchange) exchange = std::make_shared<Exchange>(socket, serve);
      if (exchange->take(bytes)) exchange.reset();
    };
  });
}

void Network::moveClient() {
  for (const auto& known : inside_->sockets)
    if (const auto socket = known.lock()) socket->isDead = socket->isHttp;
}

void Network::endDead() {
  for (const auto& known : inside_->sockets)
    if (const auto socket = known.lock(); socket && socket->isDead) socket->cut();
}

void Network::setAccepting(uint16_t port, bool accepting) { inside_->listeners.at(port)->open(accepting); }

bool Network::poll(std::chrono::microseconds wait) {
  asio::io_context& context = inside_->context;
  context.restart();
  size_t done = context.poll();
  if (done == 0 && wait.count() > 0 && context.run_one_for(wait) != 0) done = 1 + context.poll();
  return done != 0;
}

}  // namespace servers
