#include "net/game/client_socket.h"

#include <netinet/tcp.h>

#include <atomic>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <thread>

#include "core/mlog.h"
#include "engine/app.h"
#include "engine/log.h"

namespace asio = boost::asio;
using asio::ip::tcp;
using boost::system::error_code;

namespace {

constexpr size_t RECEIVE_BUFFER_SIZE = 16 << 10;  // bytes asked for at a time
// While so many bytes of whole messages wait here, the rest stays with the system, to slow the server down.
constexpr size_t backlog = 256 << 10;
constexpr size_t errorValueOffset = 12;  // in the error message of each protocol

int32_t int32At(std::span<const uint8_t> bytes, size_t offset) {
  int32_t value;
  std::memcpy(&value, bytes.data() + offset, sizeof value);
  return value;
}

// The size that the next message's header tells, once that has come whole.
std::optional<int32_t> nextSize(const CircularBuffer& buffer) {
  if (!buffer.PeekBytes(ClientSocket::_headerSize)) return {};
  return int32At(buffer.unread(), 0);
}

bool isPossible(int64_t size) {
  return size >= int64_t(ClientSocket::_headerSize) && size <= int64_t(ClientSocket::largestMessage);
}

// Endpoints are tried from the last to the first. So an IPv6 address, if there is one, goes to the end.
std::vector<tcp::endpoint> endpointsOf(const tcp::resolver::results_type& addresses) {
  std::vector<tcp::endpoint> all;
  for (const auto& entry : addresses) all.push_back(entry.endpoint());
  const auto ipv6 = std::ranges::find_if(all, [](const auto& one) { return one.address().is_v6(); });
  if (ipv6 != all.end()) std::swap(*ipv6, all.back());
  return all;
}

// The addresses of a host's name. Without a network they take long, so nobody waits for their thread: neither
// who gives up connecting nor who closes the game.
struct Lookup {
  std::atomic<bool> isDone = false;
  error_code error;
  std::vector<tcp::endpoint> found;

  static std::shared_ptr<Lookup> start(const std::string& host, uint16_t port) {
    const auto lookup = std::make_shared<Lookup>();
    std::thread([lookup, host, port] {
      asio::io_context io;
      tcp::resolver resolver(io);
      const auto service = std::to_string(port);
      lookup->found =
          endpointsOf(resolver.resolve(host, service, tcp::resolver::numeric_service, lookup->error));
      lookup->isDone = true;
    }).detach();
    return lookup;
  }
};

// A server that is out of reach is as silent as one that has nothing to say. So the system probes the
// connection now and then, and ends it after so long without an answer that no stall takes.
void endWhenOutOfReach(tcp::socket& socket) {
  const auto set = [&socket](int level, int option, int value) {
    ::setsockopt(socket.native_handle(), level, option, &value, sizeof value);
  };
  set(SOL_SOCKET, SO_KEEPALIVE, 1);
  set(IPPROTO_TCP, TCP_KEEPIDLE, 10);  // seconds of silence before the first probe
  set(IPPROTO_TCP, TCP_KEEPINTVL, 5);
  set(IPPROTO_TCP, TCP_KEEPCNT, 7);
  set(IPPROTO_TCP, TCP_USER_TIMEOUT, 45'000);  // for what was sent, in milliseconds
}

}  // namespace

struct ClientSocket::Platform {
  asio::io_context io{1};
};

// One attempt and the connection that comes of it. An attempt that was given up may still complete, which
// then changes only this object.
struct ClientSocket::Link : std::enable_shared_from_this<Link> {
  explicit Link(asio::io_context& io) : socket(io) {}

  void open(const std::string& host, uint16_t port) {
    error_code noLiteral;
    const auto address = asio::ip::make_address(host, noLiteral);
    if (!noLiteral) {
      servers = {{address, port}};
      return connect();
    }
    lookup = Lookup::start(host, port);
  }

  void takeAddresses() {
    if (outcome || !lookup || !lookup->isDone) return;
    const auto done = std::exchange(lookup, nullptr);
    if (done->found.empty()) return fail(done->error.message());
    servers = std::move(done->found);
    connect();
  }

  void connect() {
    const tcp::endpoint server = servers.back();
    servers.pop_back();
    MLog::Log("connIpAddress:" + server.address().to_string() +
              ", addressFamily:" + (server.address().is_v6() ? "InterNetworkV6" : "InterNetwork"));
    socket.async_connect(server, [self = shared_from_this()](error_code error) {
      if (self->outcome) return;
      if (!error) self->socket.non_blocking(true, error);
      if (!error) self->socket.set_option(tcp::no_delay(true), error);
      if (error && !self->servers.empty()) {  // the player's network may know no IPv6
        self->socket.close(error);
        return self->connect();
      }
      if (error) return self->fail(error.message());
      endWhenOutOfReach(self->socket);
      self->outcome = true;
    });
  }

  void fail(const std::string& why) {
    engine::logWarning("Exception Connect:" + why);
    close();
  }

  void close() {
    outcome = false;
    error_code ignored;
    socket.shutdown(tcp::socket::shutdown_both, ignored);
    socket.close(ignored);
  }

  std::shared_ptr<Lookup> lookup;
  tcp::socket socket;
  std::vector<tcp::endpoint> servers;  // still to be tried, the next one last
  std::optional<bool> outcome;
};

ClientSocket::ClientSocket() = default;
ClientSocket::~ClientSocket() { Close(); }

bool ClientSocket::Connect(const std::string& host, int32_t port, std::vector<uint8_t> disconnectPacket) {
  if (IsConnected()) return false;
  Close();
  if (!platform_) platform_ = std::make_unique<Platform>();
  socket_ = std::make_shared<Link>(platform_->io);
  state_ = State::connecting;
  disconnectPacket_ = std::move(disconnectPacket);
  traffic_ = {};
  if (host.empty() || port <= 0 || port > UINT16_MAX) {
    socket_->fail("no address: " + host + ":" + std::to_string(port));
    return false;
  }
  socket_->open(host, static_cast<uint16_t>(port));
  return true;
}

void ClientSocket::Send(std::span<const uint8_t> buffer) {
  if (!socket_) return MLog::LogError("null == _socket");
  if (!IsConnected()) return MLog::LogError("!_socket.Connected");
  if (failure_) return;
  unsent_.WriteBytes(buffer);
  write();
  if (unsent_.Length() > largestMessage) ClosePacket(Reason::sendFailed);  // the server has stopped reading
}

void ClientSocket::Close() {
  if (socket_) std::exchange(socket_, nullptr)->close();
  state_ = State::idle;
  connectDeadline_.reset();
  failure_.reset();
  circularBuffer_.Flush();
  unsent_.Flush();
}

void ClientSocket::ClosePacket(Reason reason) {
  if (IsConnected() && !failure_) failure_ = reason;
}

// --- the frame

void ClientSocket::Update(double now) {
  if (state_ == State::idle) return;
  exchange();
  if (state_ == State::connecting) return finishConnect(now);
  if (!deliverMessage() && failure_) deliverFailure();
}

bool ClientSocket::isBusy() const {
  if (state_ == State::idle) return false;
  return state_ == State::connecting || hasMessage() || failure_ || unsent_.Length() != 0;
}

int ClientSocket::handle() const { return socket_->socket.native_handle(); }

void ClientSocket::exchange() {
  if (state_ == State::idle) return;
  if (state_ == State::connecting) {
    socket_->takeAddresses();
    platform_->io.restart();
    platform_->io.poll();
  } else if (!failure_) {
    read();
    write();
  }
}

void ClientSocket::finishConnect(double now) {
  if (!connectDeadline_) connectDeadline_ = now + connectTimeOut;
  if (!socket_->outcome && now >= *connectDeadline_) socket_->fail("time-out");
  if (!socket_->outcome) return;
  const bool isConnected = *socket_->outcome;
  if (isConnected)
    state_ = State::connected;
  else
    Close();
  if (connectDelegate_) connectDelegate_(isConnected);
}

void ClientSocket::write() {
  while (unsent_.Length() != 0 && !failure_) {
    const auto bytes = unsent_.ReadBytes(unsent_.Length(), true);
    error_code error;
    const size_t count = socket_->socket.write_some(asio::buffer(bytes.data(), bytes.size()), error);
    if (error == asio::error::would_block) return;
    if (error) {
      // The next read gives what the server has sent last, and then finds the end.
      engine::logWarning("send failed: " + error.message());
      if (error != asio::error::broken_pipe && error != asio::error::connection_reset)
        ClosePacket(Reason::sendFailed);
      return unsent_.Flush();
    }
    unsent_.ReadBytes(count, false);
    traffic_.sent += count;
  }
}

void ClientSocket::read() {
  std::array<uint8_t, RECEIVE_BUFFER_SIZE> chunk;
  while (!failure_ && (!hasMessage() || circularBuffer_.Length() < backlog)) {
    error_code error;
    const size_t count = socket_->socket.read_some(asio::buffer(chunk), error);
    if (error == asio::error::would_block) return;
    if (error == asio::error::eof) return ClosePacket(Reason::closedByServer);
    if (error) {
      engine::logWarning(error.message() + " : " + std::to_string(error.value()));
      return ClosePacket(Reason::receiveFailed);
    }
    takeBytes(std::span(chunk).first(count));
  }
}

void ClientSocket::takeBytes(std::span<const uint8_t> bytes) {
  circularBuffer_.WriteBytes(bytes);
  traffic_.received += bytes.size();
  checkNextSize();
}

size_t ClientSocket::wholeMessageSize() const {
  const auto size = nextSize(circularBuffer_);
  return size && isPossible(*size) && circularBuffer_.PeekBytes(*size) ? *size : 0;
}

void ClientSocket::checkNextSize() {
  const auto size = nextSize(circularBuffer_);
  if (!size || isPossible(*size) || failure_ == Reason::badSize) return;
  // Without a size nobody can tell where the next message begins.
  engine::logError("the server sent a message of " + std::to_string(*size) + " bytes");
  failure_ = Reason::badSize;
}

bool ClientSocket::deliverMessage() {
  const size_t size = wholeMessageSize();
  if (size == 0) return false;
  const auto message = circularBuffer_.ReadBytes(size, false);
  checkNextSize();
  ++traffic_.messages;
  if (packetParser_) packetParser_(int32At(message, sizeof(int32_t)), message);
  engine::App::hurry();  // the next one is often there already, or follows at once
  return true;
}

void ClientSocket::deliverFailure() {
  const int32_t errorValue = firstErrorValue + static_cast<int32_t>(*failure_);
  std::vector<uint8_t> message = std::move(disconnectPacket_);
  Close();
  if (message.size() < errorValueOffset + sizeof errorValue || !packetParser_) return;
  std::memcpy(message.data() + errorValueOffset, &errorValue, sizeof errorValue);
  packetParser_(int32At(message, sizeof(int32_t)), message);
}
