/*
 * Runs the game's HTTP service on the loopback address. The constructor sets limits and routes;
 * bind() and run() must follow in that order, and stop() comes from another thread. A POST passes
 * through serve() to its servlet and leaves through deliver(). The entrance opens a session with
 * an id and a key; main() deciphers packets with that key, answers repeats from memory and lets
 * play() ask the game. Handlers run on many threads and take one mutex before they touch shared
 * state. Orders change that state to stage troubles, new master data or another time.
 */
#include "localserver/Server.h"

#include <chrono>
#include <ranges>
#include <thread>

#include "data/compati/CompatibleDataIO.h"
#include "data/compati/Packet.h"
#include "data/compati/TuvServletConstants.h"
#include "localserver/networks/Networks.h"
#include "platform/runtime/Crypto.h"

namespace yolkmote::server {

using runtime::toInt;
using runtime::toText;

namespace {

constexpr const char* LOOPBACK = "127.0.0.1";
// In bytes: 16 << 20 is 16,777,216.
constexpr size_t LARGEST_REQUEST = 16 << 20;
constexpr size_t ANSWERS_KEPT = 16;
constexpr size_t CIPHER_BLOCK = 16;
constexpr int32_t FORBIDDEN = 403;
/// Each connection keeps one, also while it says nothing.
constexpr size_t THREADS = 200;

Bytes plain(const Value& value) {
  ByteWriter out;
  out.u8(Words::RESPONSE_PLAIN);
  CompatibleDataIO::writeAny(out, value);
  return out.take();
}

Bytes code(int32_t code) {
  return {static_cast<uint8_t>(code)};
}

// A DatabaseError counts as the server's own failure. Whatever else is thrown blames the request.
Bytes refusal(const std::exception& error) {
  const bool isOwnFailure = dynamic_cast<const DatabaseError*>(&error);
  return code(isOwnFailure ? Words::RESPONSE_ERROR_OTHERS : Words::RESPONSE_INVALID_REQUEST);
}

/// A browser on this machine brings requests of any page, which may even have given this machine a
/// name of its own site.
bool comesFromHere(const httplib::Request& request) {
  const std::string host = request.get_header_value("Host");
  // The dot in front lets one test cover localhost and the names below it: "veterans.localhost:80"
  // becomes ".veterans.localhost" and passes, while "mylocalhost" becomes ".mylocalhost" and
  // doesn't.
  const std::string name = "." + host.substr(0, host.find(':'));
  if (name != std::string(".") + LOOPBACK && !name.ends_with(".localhost")) return false;
  // The host still has its port here, so a page served from another port of this machine is turned
  // down as well.
  return !request.has_header("Origin") || request.get_header_value("Origin") == "http://" + host;
}

/// The library reads a body before it asks whether anybody wants it, and knows no limit for one
/// that is packed, or comes without its length; it gives each range of a file, however many are
/// named.
bool hasKnownSize(const httplib::Request& request) {
  if (request.ranges.size() > 1 || request.has_header("Content-Encoding") ||
      request.has_header("Transfer-Encoding"))
    return false;
  if (request.method == "POST") return request.has_header("Content-Length");
  return request.method == "GET" || request.method == "HEAD";
}

Form readForm(std::string_view body) {
  const runtime::HttpForm fields = runtime::readForm(body);
  return Form(fields.begin(), fields.end());
}

Ptr<Packet> readPacket(const Bytes& bytes) {
  RecordReader in(bytes);
  in.refuseUnknownTags();
  return CompatibleDataIO::read(in).as<Packet>();
}

/// [answer, extras]
Value readReply(const Bytes& reply) {
  // A reply holds one or two values in a row. When nothing is left after the answer, the extras
  // are an empty list.
  RecordReader in(reply);
  const Value answer = CompatibleDataIO::read(in);
  return Value::List{answer, in.remaining() > 0 ? CompatibleDataIO::read(in) : Value::List{}};
}

/// Pages are shown in browsers too.
const char* contentTypeOf(std::string_view path) {
  if (path.ends_with(".html")) return "text/html; charset=utf-8";
  return path.ends_with(".css") ? "text/css" : "application/octet-stream";
}

}  // namespace

// The game is built on the master data, so master_ must stay declared before game_ in the class:
// members are initialized in that order.
Server::Server(const Settings& settings)
    : master_(runtime::Folder(settings.package, runtime::Folder::Access::ReadOnly),
              runtime::Folder(settings.data + "/issued")),
      game_(settings.data, master_),
      country_(settings.country),
      packages_{settings.package} {
  // One request for each connection, so a client that is done doesn't go on holding a thread.
  http_.set_keep_alive_max_count(1);
  http_.new_task_queue = [] { return new httplib::ThreadPool(THREADS); };
  http_.set_payload_max_length(LARGEST_REQUEST);
  http_.set_tcp_nodelay(true);
  // The library's own choice would let a second server share the port.
  http_.set_socket_options([](socket_t socket) {
    const int yes = 1;
    // SO_REUSEADDR lets a restarted server take its port again while old connections are still
    // winding down.
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  });
  // Runs before any route is chosen. Unhandled lets the library go on to the route; Handled ends
  // the request with the 403.
  http_.set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
    if (comesFromHere(request) && hasKnownSize(request))
      return httplib::Server::HandlerResponse::Unhandled;
    response.status = FORBIDDEN;
    return httplib::Server::HandlerResponse::Handled;
  });
  serve("entrance", [this](const Form& form) { return entrance(form); });
  serve("main", [this](const Form& form) { return main(form); });
  serve("direct", [this](const Form& form) { return direct(form); });
  if (settings.takesOrders)
    serve("control", [this](const Form& form) { return plain(obey(form)); });
  // The servlet is captured by value, because the handler outlives this loop.
  for (const auto& [name, servlet] : topics().servlets) {
    serve(name, [this, servlet](const Form& form) { return plain(game_.serve(servlet, form)); });
  }
  serveFiles();
  serveNetwork("/twitter/", serveTwitter);
  serveNetwork("/facebook/", serveFacebook);
}

int32_t Server::bind(int32_t port) {
  // For 0 the parameter is overwritten with the port that was found, so that the address below and
  // the result carry the real one.
  const bool bound = port == 0 ? (port = http_.bind_to_any_port(LOOPBACK)) > 0
                               : http_.bind_to_port(LOOPBACK, port);
  if (!bound) throw std::runtime_error("port " + toText(port) + " is taken");
  http_.letMoreWait();
  // The address contains the port and can't be set earlier. The entrance hands it to each client
  // that it lets in, so bind() must come before serving.
  master_.setResourceUrl(std::string("http://") + LOOPBACK + ":" + toText(port) + "/ykm/static/");
  return port;
}

void Server::run() {
  http_.listen_after_bind();
}

// Needs a run() that is under way or about to begin on another thread; until then this call waits.
void Server::stop() {
  // The library ignores whoever stops it before it serves.
  while (!http_.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  http_.stop();
}

// ---- transport -----------------------------------------------------------------------------

void Server::serve(const std::string& name, Servlet servlet) {
  const auto handle = [this, name, servlet](const httplib::Request& request,
                                            httplib::Response& response,
                                            const httplib::ContentReader& content) {
    // The body is read before the lock is taken, so a slow sender doesn't hold up the others.
    std::string body;
    const bool isWhole = content([&](const char* data, size_t size) {
      body.append(data, size);
      return true;
    });
    if (!isWhole) return;
    const bool isMain = name == "main";
    std::unique_lock lock(mutex_);
    Bytes answer;
    try {
      // Orders still pass while the server is closed, or none could open it again.
      const bool isClosed = closedWith_ != 0 && name != "control";
      Form form = readForm(body);
      if (name == "entrance") form.emplace_back("host", request.get_header_value("Host"));
      answer = isClosed ? code(closedWith_) : servlet(form);
    } catch (const std::exception& error) {
      std::printf("refused: %s\n", error.what());
      answer = refusal(error);
    }
    // The counter falls only for the main servlet and "takeover": after lose=2 their next two
    // answers are lost and the third arrives. The request itself has been carried out by then.
    const bool isLost = (isMain || name == "takeover") && loseAnswers_ > 0 && loseAnswers_-- > 0;
    const auto wait = std::chrono::milliseconds(isMain ? slowMillis_ : 0);
    // Unlocked before the wait, so that an answer slowed on purpose delays nobody else. Everything
    // taken from the members has been copied by now.
    lock.unlock();
    std::this_thread::sleep_for(wait);
    deliver(response, answer, isLost);
  };
  http_.Post("/ykm/" + name, handle);
}

void Server::deliver(httplib::Response& response, const Bytes& answer, bool isLost) {
  const char* type = "application/octet-stream";
  if (!isLost) {
    response.set_content(reinterpret_cast<const char*>(answer.data()), answer.size(), type);
    return;
  }
  // The connection breaks before the first byte.
  response.set_content_provider(answer.size(), type,
                                [](size_t, size_t, httplib::DataSink&) { return false; });
}

void Server::serveFiles() {
  http_.Get("/ykm/static/(.+)",
            [this](const httplib::Request& request, httplib::Response& response) {
              const std::lock_guard lock(mutex_);
              const auto content = file(request.matches[1]);
              if (!content) {
                response.status = 404;
                return;
              }
              response.set_content(reinterpret_cast<const char*>(content->data()), content->size(),
                                   contentTypeOf(request.path));
            });
}

// The network's reply is a list of status, content type and text. For a 302 the text is the
// address to go to. The target is passed on without the root: "/twitter/a?b=1" becomes "a?b=1".
void Server::serveNetwork(const std::string& root, Topic::Servlet network) {
  const auto handle = [=, this](const httplib::Request& request, httplib::Response& response) {
    const std::lock_guard lock(mutex_);
    const Value reply =
        game_.serve(network, {{"method", request.method},
                              {"site", "http://" + request.get_header_value("Host") + root},
                              {"target", request.target.substr(root.size())},
                              {"authorization", request.get_header_value("Authorization")},
                              {"body", request.body}});
    response.status = reply.at(0).asInt();
    if (response.status == 302) return response.set_redirect(reply.at(2).asText());
    response.set_content(reply.at(2).asText(), reply.at(1).asText().c_str());
  };
  http_.Get(root + ".*", handle);
  http_.Post(root + ".*", handle);
}

std::optional<Bytes> Server::file(const std::string& path) const {
  // 8 is the length of "setting/". These files come from the master data and not from the
  // packages.
  if (path.starts_with("setting/")) return master_.file(path.substr(8));
  // What the game doesn't bring along lies in a folder of the server's own.
  const auto read = [this](const std::string& name) -> std::optional<Bytes> {
    // The newest package is searched first, and in each one the plain place comes before
    // "server/", so a later package overrides the files of an earlier one.
    for (const std::string& path : packages_ | std::views::reverse) {
      const runtime::Folder package(path, runtime::Folder::Access::ReadOnly);
      for (const std::string& place : {name, "server/" + name}) {
        if (package.exists(place)) return package.read(place);
      }
    }
    return std::nullopt;
  };
  if (const auto content = read(path)) return content;
  // What no language has of its own lies under rsrc/.
  const size_t slash = path.find('/');
  if (!path.starts_with("rsrc_") || slash == std::string::npos) return std::nullopt;
  // "rsrc_xx/a.png" is looked for once more as "rsrc/a.png"; the slash is kept by the substr.
  return read("rsrc" + path.substr(slash));
}

// ---- without a session ---------------------------------------------------------------------

Bytes Server::entrance(const Form& form) {
  // Any other version is told to update, a newer one too, and this happens before the player is
  // admitted or a session is made.
  if (toInt(form.field(Words::REQUEST_PARAM_COMPATIBLE_VERSION)) !=
      CompatibleDataIO::CURRENT_VERSION) {
    return plain(Value::List{Value::List{Words::ENTRANCE_RESPONSE_NEED_UPDATE}});
  }
  const std::string& uiid = form.field(Words::REQUEST_PARAM_UIID);
  // Asked before admit(), because the veteran's orders below are meant only for an id that the
  // game didn't know until now.
  const bool isNew = !game_.knows(uiid);
  game_.admit(uiid, form.field(Words::REQUEST_PARAM_LOCALE));
  // `./play --veteran` calls this machine by that name.
  if (isNew && form.field("host").starts_with("veterans.localhost")) {
    for (const char* order : {"everything", "quietMissions"}) game_.order(uiid, order, "");
    for (const char* resident : {"0", "1", "2"}) game_.order(uiid, "friend", resident);
  }
  lastToEnter_ = uiid;
  // A player has one session: the newest.
  std::erase_if(sessions_, [&](const auto& entry) { return entry.second.uiid == uiid; });
  const std::string id = runtime::toHex(runtime::randomBytes(16));
  const Bytes key = runtime::randomBytes(AESEncryptor::KEY_LENGTH);
  Session& session = sessions_[id];
  session.uiid = uiid;
  session.cipher.setKeyBytes(key);
  // Both start at the current version. Later masterVersion follows each successful packet, while
  // firstVersion stays, so play() can tell whether the data has changed since the login.
  session.firstVersion = session.masterVersion = master_.version();
  const Value::List opening = {Words::ENTRANCE_RESPONSE_OK, master_.version(), country_};
  return plain(Value::List{opening, id, key, master_.def().resourceUrl});
}

Bytes Server::direct(const Form& form) {
  const std::string& question = form.field(Words::REQUEST_PARAM_DIRECT);
  // Version and country belong to the server, so this question is answered here. The others are
  // looked up among the topics, and an unknown one throws and is refused.
  if (question == "g") return plain(Value::List{master_.version(), country_});
  return plain(game_.serve(topics().directAnswers.at(question), form));
}

// ---- with a session ------------------------------------------------------------------------

Bytes Server::main(const Form& form) {
  const std::string& id = form.field(Words::REQUEST_PARAM_SESSION);
  const Bytes enciphered = runtime::fromBase64(form.field(Words::REQUEST_PARAM_ENCRYPTED));
  // Its first block never comes again, as it was made with a random vector, and whoever changes the
  // block destroys the packet.
  const Bytes head(enciphered.begin(),
                   enciphered.begin() + std::min(enciphered.size(), CIPHER_BLOCK));
  const auto found = sessions_.find(id);
  // An account that has moved to another phone has left its installation id behind.
  if (found == sessions_.end() || !game_.knows(found->second.uiid)) {
    game_.turnAway({id, head});
    return code(Words::RESPONSE_SESSION_CLOSED);
  }
  Session& session = found->second;
  Ptr<Packet> packet;
  try {
    packet = readPacket(session.cipher.decrypt(enciphered));
  } catch (const std::exception& error) {
    std::printf("not readable: %s\n", error.what());
    return code(Words::RESPONSE_DECRYPT_ERROR);
  }

  // What was sent again is done once and answered as before.
  auto& answered = session.answered;
  // This must come before the check of the first block: a packet sent again has its block in the
  // set already and would be refused there, instead of getting its answer.
  for (const auto& [sequence, answer] : answered) {
    if (sequence == packet->sequence) return answer;
  }
  // Its number comes again after 256 others.
  if (!session.received.insert(head).second) {
    std::printf("refused: an old packet\n");
    return code(Words::RESPONSE_INVALID_REQUEST);
  }
  const Bytes answer = play(session, *packet, {id, head});
  // Refusals are kept as well, so a failed packet that is sent again isn't tried a second time.
  // The 17th answer pushes out the oldest.
  answered.emplace_back(packet->sequence, answer);
  if (answered.size() > ANSWERS_KEPT) answered.pop_front();
  // Hands out the previous answer in place of the new one, which needs at least two in the list.
  // The right one is kept, so the client gets it by sending the packet again.
  if (repeatAnswers_ == 0 || answered.size() == 1) return answer;
  --repeatAnswers_;
  return answered[answered.size() - 2].second;
}

Bytes Server::play(Session& session, const Packet& packet, const Game::Sending& sending) {
  Value::List extras;
  if (session.masterVersion != master_.version()) {
    extras.push_back(Words::RESPONSE_EXTRA_RELOAD_SETTING + toText(master_.version()));
  }
  ByteWriter out;
  out.u8(packet.sequence);
  try {
    // Thrown inside the try, so an ordered refusal takes the same way as a real failure.
    require(packet.type != refusedType_, "a test wants it so");
    out.append(game_.play(session.uiid, packet, std::move(extras), sending));
  } catch (const std::exception& error) {
    std::printf("request 0x%08X failed: %s\n", static_cast<uint32_t>(packet.type), error.what());
    // The current packet isn't in the list yet. One entry in a resumed session is therefore the
    // silent login itself, and this is the first packet after it.
    const bool isAfterLogin = session.isResumed && session.answered.size() == 1;
    const bool isUpToDate = !session.isResumed && session.firstVersion == master_.version();
    if (isAfterLogin || isUpToDate) return refusal(error);
    // It may have asked for what is gone since its screen opened. Right after another login the
    // same refusal leads home, and not to the title.
    game_.turnAway(sending);
    return code(Words::RESPONSE_SESSION_CLOSED);
  }
  // Reached only on success, so the hint to reload is sent again until a request has gone through.
  session.masterVersion = master_.version();
  session.isResumed |= packet.type == Words::GENERAL_RELOGIN;
  Bytes answer = session.cipher.encrypt(out.bytes());
  // Put in front after the enciphering: this byte is readable without the key, while the sequence
  // is enciphered with the rest.
  answer.insert(answer.begin(), Words::RESPONSE_ENCRYPTED_WITH_SEQUENCE);
  return answer;
}

// ---- orders --------------------------------------------------------------------------------

Value Server::obey(const Form& orders) {
  std::string uiid = lastToEnter_;
  Value result;
  // The id is a local copy passed by reference: "player" changes it for the fields behind it, but
  // not lastToEnter_. If a field throws, those before it stay in force.
  for (const auto& [name, text] : orders) result = obey(uiid, name, text);
  return result;
}

Value Server::obey(std::string& uiid, const std::string& name, const std::string& text) {
  if (name == "record") return game_.record(uiid);
  // The packet comes as plain Base64 and goes straight to the game, without session, cipher or
  // sequence check.
  if (name == "ask") return readReply(game_.play(uiid, *readPacket(runtime::fromBase64(text))));
  if (name == "player") {
    game_.admit(uiid = text);
  } else if (name == "country") {
    country_ = toInt(text);
  } else if (name == "version") {
    master_.setVersion(toInt(text));
  } else if (name == "publish") {
    master_.publish(runtime::Folder(text, runtime::Folder::Access::ReadOnly));
    // A folder published again moves to the end instead of being listed twice, and so becomes the
    // first that file() searches.
    std::erase(packages_, text);
    packages_.push_back(text);
  } else if (name == "now") {
    runtime::installClock(&clock_);
    clock_.setUnixMillis(std::stoll(text));
  } else if (!makeTrouble(name, text)) {
    game_.order(uiid, name, text);
  }
  return nullptr;
}

bool Server::makeTrouble(const std::string& name, const std::string& text) {
  if (name == "slow") {
    slowMillis_ = toInt(text);
  } else if (name == "lose") {
    loseAnswers_ = toInt(text);
  } else if (name == "repeat") {
    repeatAnswers_ = toInt(text);
  } else if (name == "refuse") {
    refusedType_ = toInt(text);
  } else if (name == "close") {
    // Each client's next packet finds no session and is told that it is closed.
    sessions_.clear();
  } else if (name == "maintenance" || name == "congestion") {
    const int32_t refusal =
        name == "congestion" ? Words::RESPONSE_CONGESTION : Words::RESPONSE_MAINTENANCE;
    // Both names share one state, so a 0 under either opens the server, whichever had closed it.
    closedWith_ = toInt(text) != 0 ? refusal : 0;
  } else {
    return false;
  }
  return true;
}

}  // namespace yolkmote::server
