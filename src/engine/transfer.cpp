#include "engine/transfer.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/tcp.h>
#include <unistd.h>

#include <atomic>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <thread>

#include "engine/device.h"
#include "engine/files.h"
#include "engine/letter_case.h"
#include "engine/main_thread.h"
#include "engine/percent_code.h"
#include "engine/text_parts.h"
#include "engine/world.h"

namespace engine {

namespace {

// Writes the special characters, blanks and all that is not ASCII as % and two hexadecimal digits.
std::string escaped(std::string_view text, std::string_view special) {
  std::string out;
  for (const char letter : text) {
    if (letter <= ' ' || letter > '~' || special.find(letter) != special.npos)
      out += percentCode(letter);
    else
      out += letter;
  }
  return out;
}

// An address as IPv6 writes it.
using Host = std::array<uint8_t, 16>;

struct Net {
  Host start;
  int bits;
  Net(const char* start, int bits) : bits(bits) { inet_pton(AF_INET6, start, this->start.data()); }
  Net(const Host& member, int bits) : start(member), bits(bits) {}

  bool has(const Host& host) const {
    const int whole = bits / 8, rest = bits % 8;
    return std::equal(start.begin(), start.begin() + whole, host.begin()) &&
           (rest == 0 || (start[whole] ^ host[whole]) >> (8 - rest) == 0);
  }
};

Host hostOf(const sockaddr* address) {
  Host host{};
  if (address->sa_family == AF_INET6) {
    std::memcpy(host.data(), &reinterpret_cast<const sockaddr_in6*>(address)->sin6_addr, 16);
  } else {
    host[10] = host[11] = 0xFF;
    std::memcpy(&host[12], &reinterpret_cast<const sockaddr_in*>(address)->sin_addr, 4);
  }
  return host;
}

// Where it leads when the network translates it into an IPv4 address. Some networks reach all of those only so.
Host translated(const Host& host) {
  static const Net byGateway("64:ff9b::", 96), byTunnel("2002::", 16);
  if (!byGateway.has(host) && !byTunnel.has(host)) return host;
  Host meant{};
  meant[10] = meant[11] = 0xFF;
  std::copy_n(&host[byTunnel.has(host) ? 2 : 12], 4, &meant[12]);
  return meant;
}

// Public addresses don't keep a home's router from answering to its own people. How large their network is differs,
// and these are the usual sizes.
bool isInOwnNetwork(const Host& host) {
  ifaddrs* first = nullptr;
  if (getifaddrs(&first) != 0) return false;
  const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owner(first, freeifaddrs);
  for (const ifaddrs* own = first; own != nullptr; own = own->ifa_next) {
    if (own->ifa_addr == nullptr || (own->ifa_flags & IFF_LOOPBACK) != 0) continue;
    const int family = own->ifa_addr->sa_family;
    if (family != AF_INET && family != AF_INET6) continue;
    if (Net(hostOf(own->ifa_addr), family == AF_INET ? 96 + 24 : 56).has(host)) return true;
  }
  return false;
}

// Whether it is this device, or in a network that only its neighbours reach.
bool isNearby(const Host& host) {
  static const Net networks[] = {
      {"::", 96},  // and ::1
      {"fc00::", 7},
      {"fe80::", 9},  // and fec0::
      {"::ffff:0.0.0.0", 104},
      {"::ffff:10.0.0.0", 104},
      {"::ffff:100.64.0.0", 106},
      {"::ffff:127.0.0.0", 104},
      {"::ffff:169.254.0.0", 112},
      {"::ffff:172.16.0.0", 108},
      {"::ffff:192.168.0.0", 112},
  };
  return std::ranges::any_of(networks, [&](const Net& network) { return network.has(host); }) ||
         isInOwnNetwork(host);
}

// Those that have answered as the game's servers. Being asked is not enough: while the line is down, many a router says
// that all names are its own.
std::set<Host>& hostsOfServers() {
  static auto& all = *new std::set<Host>;  // transfers run until the program ends
  return all;
}

void noteServer(CURL* curl) {
  const char* address = nullptr;
  long forwards = 0;
  curl_easy_getinfo(curl, CURLINFO_PRIMARY_IP, &address);
  curl_easy_getinfo(curl, CURLINFO_REDIRECT_COUNT, &forwards);
  if (address == nullptr || forwards > 0) return;
  const std::string start = std::strchr(address, ':') == nullptr ? "::ffff:" : "";
  Host host{};
  if (::inet_pton(AF_INET6, (start + address).c_str(), host.data()) == 1)
    hostsOfServers().insert(translated(host));
}

// Once the player has another address, nothing comes over the old connections any more, and nobody is told. The system
// notices: by its own probes, and sooner when a kept one is used again. A new one has the time of its request, or each
// stall would break it off.
constexpr int secondsOfKept = 8;

void setOption(curl_socket_t line, int level, int option, int value) {
  ::setsockopt(line, level, option, &value, sizeof value);
}

void probe(curl_socket_t line) {
  setOption(line, SOL_SOCKET, SO_KEEPALIVE, 1);
  setOption(line, IPPROTO_TCP, TCP_KEEPIDLE, 10);  // seconds of silence before the first probe
  setOption(line, IPPROTO_TCP, TCP_KEEPINTVL, 15);
  setOption(line, IPPROTO_TCP, TCP_KEEPCNT, 2);
}

void noteKept(CURL* curl) {
  curl_socket_t line = CURL_SOCKET_BAD;
  curl_easy_getinfo(curl, CURLINFO_ACTIVESOCKET, &line);
  if (line != CURL_SOCKET_BAD) setOption(line, IPPROTO_TCP, TCP_USER_TIMEOUT, secondsOfKept * 1000);
}

// The part of a file that has come before its transfer broke off. Behind it stands what tells whether the server still
// has the same, so that the next start of the program can go on, too.
struct Begun {
  std::string version;
  size_t bytes = 0;
};
std::string noteOf(const std::string& address, const std::string& version) {
  return '\n' + address + '\n' + version;
}

int statusIn(std::string_view statusLine) {
  const size_t space = std::min(statusLine.find(' '), statusLine.size());
  return std::atoi(std::string(statusLine.substr(space)).c_str());
}

}  // namespace

bool isWebPage(std::string_view reply) { return trimmed(reply).starts_with('<'); }

std::string escapedField(std::string_view text) { return escaped(text, "@&;:<>=?\"'/\\!#%+$,{}|^[]`"); }

// Belongs to the background thread until that hands it back. Only the atomic members may be read meanwhile.
struct TransferJob {
  explicit TransferJob(Request request) : request(std::move(request)) {}
  TransferJob(const TransferJob&) = delete;
  ~TransferJob() {
    allText() -= text.size();
    curl_slist_free_all(sentHeaders_);
  }

  Request request;
  uint64_t task = 0;  // among those that other threads do
  std::atomic<bool> cancelled = false;
  std::atomic<float> progress = 0;
  int status = 0;
  Ending ending = Ending::whole;
  std::string error, text;
  Request::Fields headers;
  size_t kept = 0;

  bool isQuestion() const {
    const bool isPosted =
        !request.form.empty() || !request.body.empty() || request.method == Request::Method::post;
    return request.isQuestion.value_or(!isPosted);
  }
  bool prepare(CURL* curl);
  bool mayBeRepeated(CURL* curl, CURLcode result) const;
  void finish(CURL* curl, CURLcode result);

 private:
  bool openFile();
  bool goesOn();
  void beginAnew();
  std::string version() const;
  void describe(CURL* curl);
  void receive(CURL* curl);
  curl_socket_t open(const curl_sockaddr& peer);
  std::string partFile() const { return request.file + ".part"; }
  void fail(Ending how, std::string why) {
    ending = how;
    error = std::move(why);
  }
  bool isWithinBudget(size_t more);  // counts all that comes, the headers too
  void tellTooLong();
  size_t takeHeader(std::string_view line);
  bool isPackedOnce(std::string_view header, std::string_view value);
  size_t take(std::string_view data);
  std::atomic<size_t>& allText() const;
  void keepFile();
  void tellFile(int reason);

  std::string body_, statusLine_;
  size_t received_ = 0, headerBytes_ = 0;
  int packed_ = 0;  // how many times the body is
  bool isTakenAsItComes_ = false;
  bool isRefused_ = false;
  bool hasCome_ = false;  // something of the file
  Begun begun_;           // by an earlier transfer of the same file
  curl_slist* sentHeaders_ = nullptr;
  std::FILE* file_ = nullptr;
};

// False when the reply's file cannot be written.
bool TransferJob::prepare(CURL* curl) {
  if (!request.file.empty() && !openFile()) return false;
  describe(curl);
  receive(curl);
  return true;
}

bool TransferJob::openFile() {
  std::error_code problem;
  const auto folder = std::filesystem::path(request.file).parent_path();
  if (!folder.empty()) std::filesystem::create_directories(folder, problem);
  if (goesOn()) return true;
  const int part = files::create(partFile());
  if (part < 0)
    tellFile(errno);
  else
    file_ = ::fdopen(part, "wb");
  return part >= 0;
}

// Asks only for the rest of what has been begun, unless the server has another version by now.
bool TransferJob::goesOn() {
  const std::string part = partFile(), note = noteOf(request.address, "");
  std::error_code problem;
  if (!std::filesystem::is_regular_file(std::filesystem::symlink_status(part, problem))) return false;
  constexpr size_t longestNote = 8192;
  const size_t size = std::filesystem::file_size(part, problem), start = size - std::min(size, longestNote);
  std::string end(size - start, 0);
  std::ifstream(part, std::ios::binary).seekg(std::streamoff(start)).read(end.data(), std::ssize(end));
  const size_t at = end.rfind(note);
  if (at == end.npos) return false;
  std::filesystem::resize_file(part, start + at, problem);
  file_ = problem ? nullptr : std::fopen(part.c_str(), "ae");
  if (file_ == nullptr) return false;
  begun_ = {end.substr(at + note.size()), start + at};
  received_ = begun_.bytes;
  request.headers.insert(request.headers.end(), {{"Accept-Encoding", "identity"},
                                                 {"Range", "bytes=" + std::to_string(begun_.bytes) + '-'},
                                                 {"If-Range", begun_.version}});
  return true;
}

void TransferJob::beginAnew() {
  if (begun_.bytes == 0) return;
  begun_ = {};
  received_ = 0;
  if (::ftruncate(::fileno(file_), 0) != 0) tellFile(errno);
}

void TransferJob::describe(CURL* curl) {
  const auto set = [curl](CURLoption option, auto value) { curl_easy_setopt(curl, option, value); };
  set(CURLOPT_URL, escaped(request.address, "").c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  // What is sent may hold the player's tokens, which are only for the server at the other end of the cipher.
  const bool isCiphered = sameButForCase(request.address.substr(0, 6), "https:");
  set(CURLOPT_REDIR_PROTOCOLS_STR, isCiphered ? "https" : "http,https");
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 10L);
  set(CURLOPT_POSTREDIR,
      long{CURL_REDIR_POST_301 | CURL_REDIR_POST_302});  // a service that has moved needs the form
  set(CURLOPT_NOSIGNAL, 1L);
  // Without this, a transfer that ends while looking up its host holds up all others.
  set(CURLOPT_QUICK_EXIT, 1L);
  // Who names a coding gets the bytes as they come.
  const auto namesCoding = [](const auto& header) { return sameButForCase(header.first, "Accept-Encoding"); };
  isTakenAsItComes_ = std::ranges::any_of(request.headers, namesCoding);
  if (!isTakenAsItComes_) set(CURLOPT_ACCEPT_ENCODING, "");
  set(CURLOPT_TIMEOUT_MS, std::lround(request.budget.seconds * 1000 * Transfer::leniency));
  if (device::isOwnAddress(request.address)) set(CURLOPT_PROXY, "");  // no proxy leads to this device
  if (request.budget.from == AddressFrom::players) {
    // A proxy would look the address up itself, and may be in the very network that it must not lead into.
    set(CURLOPT_PROXY, "");
    set(CURLOPT_DISALLOW_USERNAME_IN_URL, 1L);  // pictures need no login
  }
  if (!isQuestion()) {
    // The library repeats what it sends over a connection that was there before, also after a forward. Here is none, and
    // over HTTP/1.1 no two share one.
    static CURLSH* const apart = [] {
      CURLSH* const share = curl_share_init();
      curl_share_setopt(share, CURLSHOPT_SHARE, CURL_LOCK_DATA_CONNECT);
      return share;
    }();
    set(CURLOPT_SHARE, apart);
    set(CURLOPT_FORBID_REUSE, 1L);
    set(CURLOPT_HTTP_VERSION, long{CURL_HTTP_VERSION_1_1});
  }
  // If it has to be sent again, it takes a new connection, and others that have rested as long are as dead.
  set(CURLOPT_PREREQDATA, curl);
  set(
      CURLOPT_PREREQFUNCTION, +[](void* curl, char*, char*, int, int) -> int {
        curl_easy_setopt(curl, CURLOPT_MAXAGE_CONN, long{secondsOfKept - 1});
        curl_easy_setopt(curl, CURLOPT_FRESH_CONNECT, 1L);
        return CURL_PREREQFUNC_OK;
      });
  set(CURLOPT_OPENSOCKETDATA, this);
  set(
      CURLOPT_OPENSOCKETFUNCTION, +[](void* job, curlsocktype, curl_sockaddr* peer) {
        return static_cast<TransferJob*>(job)->open(*peer);
      });

  for (const auto& [name, value] : request.form) {
    if (!body_.empty()) body_ += '&';
    body_ += escapedField(name) + '=' + escapedField(value);
  }
  if (request.form.empty()) body_ = request.body;
  if (!body_.empty() || request.method == Request::Method::post) {
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body_.size()));
    set(CURLOPT_POSTFIELDS, body_.c_str());
  } else if (request.method == Request::Method::head) {
    set(CURLOPT_NOBODY, 1L);
  }
  sentHeaders_ = curl_slist_append(nullptr, "Expect:");  // a server that does not know it costs a second
  for (const auto& [name, value] : request.headers)
    sentHeaders_ = curl_slist_append(sentHeaders_, (name + (value.empty() ? ";" : ": " + value)).c_str());
  set(CURLOPT_HTTPHEADER, sentHeaders_);
}

void TransferJob::receive(CURL* curl) {
  const auto set = [curl](CURLoption option, auto value) { curl_easy_setopt(curl, option, value); };
  set(CURLOPT_HEADERDATA, this);
  set(
      CURLOPT_HEADERFUNCTION, +[](char* data, size_t size, size_t count, void* job) {
        return static_cast<TransferJob*>(job)->takeHeader({data, size * count});
      });
  set(CURLOPT_WRITEDATA, this);
  set(
      CURLOPT_WRITEFUNCTION, +[](char* data, size_t size, size_t count, void* job) {
        return static_cast<TransferJob*>(job)->take({data, size * count});
      });
  if (request.method != Request::Method::head)  // which is told the length of a body that doesn't come
    set(CURLOPT_MAXFILESIZE_LARGE, static_cast<curl_off_t>(request.budget.bytes));
  set(CURLOPT_NOPROGRESS, 0L);
  set(CURLOPT_XFERINFODATA, this);
  set(
      CURLOPT_XFERINFOFUNCTION,
      +[](void* of, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) -> int {
        // Without a known length the progress still grows with each byte, so that the transfer doesn't seem
        // to have stalled.
        constexpr curl_off_t guessedRest = 8 << 20;
        auto& job = *static_cast<TransferJob*>(of);
        const auto before = static_cast<double>(job.begun_.bytes);
        const bool isOther = job.file_ != nullptr && !job.hasCome_;  // in place of the file
        if (now > 0 && !isOther)
          job.progress =
              float((before + double(now)) / (before + double(total > 0 ? total : now + guessedRest)));
        return 0;
      });
}

// Forwards and names have been followed by now, so this sees where the address really leads.
curl_socket_t TransferJob::open(const curl_sockaddr& peer) {
  const Host host = translated(hostOf(&peer.addr));
  isRefused_ =
      request.budget.from == AddressFrom::players && isNearby(host) && !hostsOfServers().contains(host);
  if (isRefused_) return CURL_SOCKET_BAD;
  const curl_socket_t line = ::socket(peer.family, peer.socktype | SOCK_CLOEXEC, peer.protocol);
  probe(line);
  return line;
}

bool TransferJob::isWithinBudget(size_t more) {
  received_ += more;
  if (received_ > request.budget.bytes) tellTooLong();
  return received_ <= request.budget.bytes;
}

void TransferJob::tellTooLong() {
  fail(Ending::tooLong, "more than " + std::to_string(request.budget.bytes) + " bytes");
}

size_t TransferJob::takeHeader(std::string_view line) {
  if (!isWithinBudget(line.size())) return 0;
  constexpr size_t most = 512 << 10;  // they may also follow the body, where the library doesn't count them
  headerBytes_ += line.size();
  if (headerBytes_ > most) {
    fail(Ending::brokenOff, "too many headers");
    return 0;
  }
  if (line.starts_with("HTTP/")) {  // each redirection brings another status line
    headers.clear();
    statusLine_ = trimmed(line);
    packed_ = 0;
  } else if (const size_t colon = line.find(':'); colon != line.npos) {
    const std::string_view name = line.substr(0, colon), value = trimmed(line.substr(colon + 1));
    headers.emplace_back(name, value);
    const std::string rest = "bytes " + std::to_string(begun_.bytes) + '-';
    if (begun_.bytes > 0 && sameButForCase(name, "Content-Range") && !value.starts_with(rest)) {
      beginAnew();
      fail(Ending::brokenOff, "the server sends another part of the file");
      return 0;
    }
    if (!isPackedOnce(name, value)) return 0;
  }
  return line.size();
}

// A few bytes that are packed twice can keep the library unpacking for hours. It gives out nothing meanwhile that
// could be counted, and all other transfers wait.
bool TransferJob::isPackedOnce(std::string_view header, std::string_view value) {
  if (!sameButForCase(header, "Content-Encoding") && !sameButForCase(header, "Transfer-Encoding"))
    return true;
  for (const std::string_view coding : splitAt(value, ","))
    if (!sameButForCase(trimmed(coding), "chunked") && !sameButForCase(trimmed(coding), "identity"))
      ++packed_;
  if (packed_ > 1) fail(Ending::brokenOff, "it is packed several times");
  return packed_ <= 1;
}

size_t TransferJob::take(std::string_view data) {
  if (!isWithinBudget(data.size())) return 0;
  if (file_ != nullptr) {
    const int code = statusIn(statusLine_);
    constexpr int needsSignIn = 511;  // to the network
    if ((code == 200 || code == needsSignIn) && !hasCome_ && isWebPage(data)) {
      allText() += data.size();
      text = data;
      fail(Ending::brokenOff, "a web page came in place of the file");
      return 0;
    }
    if (code >= 400) return data.size();  // it tells what is wrong
    if (code == 200 && !hasCome_) beginAnew();
    hasCome_ = true;
    const size_t written = std::fwrite(data.data(), 1, data.size(), file_);
    if (written != data.size()) tellFile(errno);
    return written;
  }
  text += data;
  const size_t most = request.budget.from == AddressFrom::players ? 64 << 20 : 512 << 20;
  if ((allText() += data.size()) <= most) return data.size();
  fail(Ending::brokenOff, "too much comes at once");
  return 0;
}

// What all replies in memory take together. Those from players' addresses count apart, or they could keep out the
// servers'.
std::atomic<size_t>& TransferJob::allText() const {
  static std::atomic<size_t> ofServers = 0, ofPlayers = 0;
  return request.budget.from == AddressFrom::players ? ofPlayers : ofServers;
}

// When a kept connection ends without a reply. The library repeats only one of the questions that have shared it, and
// none over HTTP/2 if the server has ended it in good order.
bool TransferJob::mayBeRepeated(CURL* curl, CURLcode result) const {
  constexpr CURLcode lost[] = {CURLE_SEND_ERROR,   CURLE_RECV_ERROR, CURLE_GOT_NOTHING,
                               CURLE_PARTIAL_FILE, CURLE_HTTP2,      CURLE_HTTP2_STREAM};
  long newConnections = 0;
  curl_easy_getinfo(curl, CURLINFO_NUM_CONNECTS, &newConnections);
  return isQuestion() && newConnections == 0 && statusLine_.empty() && std::ranges::count(lost, result) > 0;
}

void TransferJob::finish(CURL* curl, CURLcode result) {
  long code = 0;
  curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &code);
  status = static_cast<int>(code);
  const Ending early = progress > 0 ? Ending::brokenOff : Ending::nothingCame;
  if (cancelled) {
    fail(early, "cancelled");
  } else if (result != CURLE_OK) {
    if (result == CURLE_FILESIZE_EXCEEDED) tellTooLong();  // by the length that the server tells
    if (result == CURLE_PEER_FAILED_VERIFICATION)
      fail(Ending::certificate, "the server's certificate doesn't count");
    if (result == CURLE_BAD_CONTENT_ENCODING)
      fail(Ending::wronglyPacked, "it is not packed as its header says");
    if (error.empty())
      fail(early, isRefused_ ? "a player's address leads into the own network" : curl_easy_strerror(result));
  } else {
    progress = 1;
    if (status == 200 && !hasCome_) beginAnew();  // the file is empty by now
    if (status >= 400) fail(status < 500 ? Ending::refused : Ending::serverFailed, statusLine_);
    if (error.empty() && request.budget.from == AddressFrom::servers) noteServer(curl);
  }
  noteKept(curl);
  if (file_ != nullptr) keepFile();
}

void TransferJob::tellFile(int reason) {
  fail(Ending::disk, request.file + ": " + std::generic_category().message(reason));
}

// What the server knows this version of the file by, if it can send the rest of it later.
std::string TransferJob::version() const {
  if (!hasCome_) return begun_.version;
  if (packed_ > 0 && !isTakenAsItComes_) return {};
  std::string tag, date;
  for (const auto& [name, value] : headers) {
    if (sameButForCase(name, "ETag") && !value.starts_with("W/")) tag = value;
    if (sameButForCase(name, "Last-Modified")) date = value;
  }
  return tag.empty() ? date : tag;
}

// Only a whole reply takes the place of an older one. What the line has broken off is kept for the next transfer.
void TransferJob::keepFile() {
  const bool isOnDisk = std::fflush(file_) == 0 && fsync(fileno(file_)) == 0;
  const int reason = errno;
  const bool isClosed = std::fclose(std::exchange(file_, nullptr)) == 0;
  if (error.empty() && !(isOnDisk && isClosed)) tellFile(isOnDisk ? errno : reason);
  if (error.empty() && std::rename(partFile().c_str(), request.file.c_str()) != 0) tellFile(errno);
  if (error.empty()) return;
  const bool isLineBroken =
      ending == Ending::nothingCame || ending == Ending::brokenOff || ending == Ending::serverFailed;
  const std::string version = isLineBroken ? this->version() : "";
  std::error_code problem;
  if (!version.empty()) kept = std::filesystem::file_size(partFile(), problem);
  if (problem) kept = 0;
  if (kept > 0)
    std::ofstream(partFile(), std::ios::binary | std::ios::app) << noteOf(request.address, version);
  else
    std::remove(partFile().c_str());
}

namespace {

using JobPtr = std::shared_ptr<TransferJob>;

struct TransferState final : PendingState {
  explicit TransferState(JobPtr job) : job(std::move(job)) {}
  const JobPtr job;
};

// One thread carries out all transfers.
class Carrier {
 public:
  static Carrier& get() {
    static Carrier one;
    return one;
  }
  void add(JobPtr job) {
    {
      std::lock_guard lock(mutex_);
      waiting_.push_back(std::move(job));
    }
    wake();
  }
  void wake() { curl_multi_wakeup(multi_); }

 private:
  Carrier() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi_ = curl_multi_init();
    thread_ = std::jthread([this](const std::stop_token& stop) { run(stop); });
  }
  ~Carrier() {
    thread_.request_stop();
    wake();
    thread_.join();
    curl_multi_cleanup(multi_);
    curl_global_cleanup();
  }

  void run(const std::stop_token& stop) {
    while (!stop.stop_requested()) {
      begin();
      int active = 0, left = 0;
      curl_multi_perform(multi_, &active);
      while (const CURLMsg* message = curl_multi_info_read(multi_, &left))
        if (message->msg == CURLMSG_DONE) ended(message->easy_handle, message->data.result);
      std::vector<CURL*> cancelled;
      for (const auto& [curl, job] : active_)
        if (job->cancelled) cancelled.push_back(curl);
      for (CURL* curl : cancelled) end(curl, CURLE_ABORTED_BY_CALLBACK);
      curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
    }
    while (!active_.empty()) end(active_.begin()->first, CURLE_ABORTED_BY_CALLBACK);
  }

  void begin() {
    std::vector<JobPtr> jobs;
    {
      std::lock_guard lock(mutex_);
      jobs.swap(waiting_);
    }
    for (JobPtr& job : jobs) {
      CURL* curl = curl_easy_init();
      if (job->prepare(curl)) {
        active_[curl] = std::move(job);
        curl_multi_add_handle(multi_, curl);
      } else {
        curl_easy_cleanup(curl);
        endElsewhere(job->task);
      }
    }
  }

  void ended(CURL* curl, CURLcode result) {
    if (!active_.at(curl)->mayBeRepeated(curl, result)) return end(curl, result);
    leaveConnection(curl, result);
    curl_easy_setopt(curl, CURLOPT_FORBID_REUSE, 0L);
    curl_multi_add_handle(multi_, curl);
  }

  void leaveConnection(CURL* curl, CURLcode result) {
    if (result != CURLE_OK) curl_easy_setopt(curl, CURLOPT_FORBID_REUSE, 1L);  // it may be dead
    curl_multi_remove_handle(multi_, curl);
  }

  void end(CURL* curl, CURLcode result) {
    const JobPtr job = active_.extract(curl).mapped();
    job->finish(curl, result);
    leaveConnection(curl, result);
    curl_easy_cleanup(curl);
    endElsewhere(job->task);
  }

  CURLM* multi_ = nullptr;
  std::mutex mutex_;
  std::vector<JobPtr> waiting_;
  std::map<CURL*, JobPtr> active_;
  std::jthread thread_;
};

// Goes by the world's clock, which a run without a window moves faster than the real one.
Routine endSilence(Transfer transfer, float patience) {
  float progress = 0;
  double lastHeard = realTime();
  co_await until([&] {
    if (transfer.progress() != progress) {
      progress = transfer.progress();
      lastHeard = realTime();
    }
    if (realTime() - lastHeard >= patience) transfer.cancel();
    return transfer.done();
  });
}

}  // namespace

Transfer Transfer::start(Request request) {
  const float patience = request.patience;
  const auto job = std::make_shared<TransferJob>(std::move(request));
  const Transfer transfer(new TransferState(job));
  job->task = beginElsewhere(transfer);
  Carrier::get().add(job);
  if (patience > 0) startFree(endSilence(transfer, patience), "endSilence");
  return transfer;
}

TransferJob& Transfer::job() const {
  if (state() == nullptr) throw std::logic_error("no transfer was started");
  return *static_cast<TransferState*>(state())->job;
}

void Transfer::cancel() const {
  if (done()) return;
  job().cancelled = true;
  hurryElsewhere(job().task);
  Carrier::get().wake();
}

namespace {
const std::string nothing;
}

float Transfer::progress() const { return job().progress; }
Ending Transfer::ending() const { return done() ? job().ending : Ending::whole; }
int Transfer::status() const { return done() ? job().status : 0; }
const std::string& Transfer::error() const { return done() ? job().error : nothing; }
size_t Transfer::kept() const { return done() ? job().kept : 0; }
const std::string& Transfer::text() const { return done() ? job().text : nothing; }
std::span<const uint8_t> Transfer::bytes() const {
  return {reinterpret_cast<const uint8_t*>(text().data()), text().size()};
}
std::string Transfer::header(std::string_view name) const {
  if (done())
    for (const auto& [known, value] : job().headers)
      if (sameButForCase(known, name)) return value;
  return {};
}

}  // namespace engine
