#include "localserver/Server.h"

#include <chrono>
#include <thread>

#include "data/compati/CompatibleDataIO.h"
#include "data/compati/Packet.h"
#include "data/compati/TuvServletConstants.h"
#include "localserver/Requests.h"
#include "platform/runtime/Crypto.h"

namespace yolkmote::server {

using runtime::toInt;
using runtime::toText;
using Words = TuvServletConstants;

namespace {

constexpr const char* LOOPBACK = "127.0.0.1";
constexpr size_t LARGEST_REQUEST = 16 << 20;
constexpr size_t ANSWERS_KEPT = 16;
/// None in particular: no network has anything for the strip of advertisements.
constexpr int32_t COUNTRY = 0;

Bytes plain(const Value& value) {
  ByteWriter out;
  out.u8(Words::RESPONSE_PLAIN);
  CompatibleDataIO::writeAny(out, value);
  return out.take();
}

Bytes code(int32_t code) {
  return {static_cast<uint8_t>(code)};
}

std::string decode(std::string_view text) {
  std::string decoded;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '%') {
      decoded += static_cast<char>(runtime::fromHex(text.substr(i + 1, 2)).at(0));
      i += 2;
    } else {
      decoded += text[i] == '+' ? ' ' : text[i];
    }
  }
  return decoded;
}

std::map<std::string, std::string, std::less<>> readForm(std::string_view body) {
  std::map<std::string, std::string, std::less<>> form;
  while (!body.empty()) {
    const std::string_view field = body.substr(0, body.find('&'));
    const size_t equals = std::min(field.find('='), field.size());
    form[decode(field.substr(0, equals))] =
        decode(field.substr(std::min(equals + 1, field.size())));
    body.remove_prefix(std::min(field.size() + 1, body.size()));
  }
  return form;
}

const std::string& field(const std::map<std::string, std::string, std::less<>>& form,
                         const char* name) {
  const auto found = form.find(name);
  if (found == form.end()) throw runtime::DataError(std::string("no field ") + name);
  return found->second;
}

}  // namespace

Server::Server(const Settings& settings)
    : master_(runtime::Folder(settings.package, runtime::Folder::Access::ReadOnly)),
      players_(runtime::Folder(settings.data).folder("players")),
      veterans_(settings.veterans),
      package_(settings.package, runtime::Folder::Access::ReadOnly) {
  // An idle connection would keep one of the few threads from all others.
  http_.set_keep_alive_max_count(1);
  http_.set_tcp_nodelay(true);
  serve("entrance", &Server::entrance);
  serve("main", &Server::main);
  serve("report", &Server::report);
  serve("uiid", &Server::uiid);
  serve("takeover", &Server::takeover);
  serve("direct", &Server::direct);
  serve("control", &Server::control);
  serveFiles();
}

int32_t Server::bind(int32_t port) {
  const bool bound = port == 0 ? (port = http_.bind_to_any_port(LOOPBACK)) > 0
                               : http_.bind_to_port(LOOPBACK, port);
  if (!bound) throw std::runtime_error("port " + toText(port) + " is taken");
  http_.letMoreWait();
  return port_ = port;
}

void Server::run() {
  http_.listen_after_bind();
}

// ---- transport -----------------------------------------------------------------------------

void Server::serve(const std::string& name, Servlet servlet) {
  const auto handle = [this, servlet](const httplib::Request&, httplib::Response& response,
                                      const httplib::ContentReader& content) {
    std::string body;
    content([&](const char* data, size_t size) {
      body.append(data, size);
      return body.size() <= LARGEST_REQUEST;
    });
    const bool isMain = servlet == &Server::main;
    std::unique_lock lock(mutex_);
    Bytes answer;
    try {
      const bool isClosed = maintenance_ && servlet != &Server::control;
      answer = isClosed ? code(Words::RESPONSE_MAINTENANCE) : (this->*servlet)(readForm(body));
    } catch (const std::exception& error) {
      std::printf("refused: %s\n", error.what());
      answer = code(Words::RESPONSE_INVALID_REQUEST);
    }
    const bool isLost = isMain && loseAnswers_ > 0 && loseAnswers_-- > 0;
    const auto wait = std::chrono::milliseconds(isMain ? slowMillis_ : 0);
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
              deliver(response, *content, false);
            });
}

std::optional<Bytes> Server::file(const std::string& path) const {
  if (path.starts_with("setting/")) return master_.file(path.substr(8));
  if (const auto content = package_.read(path)) return content;
  // What no language has of its own lies under rsrc/.
  const size_t slash = path.find('/');
  if (!path.starts_with("rsrc_") || slash == std::string::npos) return std::nullopt;
  return package_.read("rsrc" + path.substr(slash));
}

// ---- without a session ---------------------------------------------------------------------

Bytes Server::uiid(const Form&) {
  return plain(runtime::randomUuid());
}

Ptr<Player> Server::findOrAddPlayer(const std::string& uiid) {
  if (auto player = players_.find(uiid)) return player;
  if (uiid.size() != Words::UIID_LENGTH) throw runtime::DataError("no installation id");
  auto player = std::make_shared<Player>();
  player->uiid = uiid;
  player->data = newPlayer(master_.def());
  player->time = now();
  if (veterans_) makeVeteran(*player->data, master_.def());
  players_.add(player);
  return player;
}

Bytes Server::entrance(const Form& form) {
  if (toInt(field(form, Words::REQUEST_PARAM_COMPATIBLE_VERSION)) !=
      CompatibleDataIO::CURRENT_VERSION) {
    return plain(Value::List{Value::List{Words::ENTRANCE_RESPONSE_NEED_UPDATE}});
  }
  const auto player = findOrAddPlayer(field(form, Words::REQUEST_PARAM_UIID));
  // A player has one session: the newest.
  std::erase_if(sessions_, [&](const auto& entry) { return entry.second.player == player; });
  const std::string id = runtime::toHex(runtime::randomBytes(16));
  const Bytes key = runtime::randomBytes(AESEncryptor::KEY_LENGTH);
  Session& session = sessions_[id];
  session.player = player;
  session.cipher.setKeyBytes(key);
  session.masterVersion = master_.version();
  const Value::List opening = {Words::ENTRANCE_RESPONSE_OK, master_.version(), COUNTRY};
  const std::string files =
      std::string("http://") + LOOPBACK + ":" + toText(port_) + "/ykm/static/";
  return plain(Value::List{opening, id, key, files});
}

Bytes Server::takeover(const Form& form) {
  const auto refuse = [](int32_t why) { return plain(Value::List{why}); };
  const std::string& code = field(form, Words::REQUEST_PARAM_TAKEOVER);
  const auto player = players_.findByTakeoverCode(code);
  if (!player || player->takeoverPassword !=
                     hashPassword(code, field(form, Words::REQUEST_PARAM_TAKEOVER_PASSWORD))) {
    return refuse(Words::TAKEOVER_RESPONSE_INVALID_CODE);
  }
  if (player->uiid == field(form, Words::REQUEST_PARAM_UIID)) {
    return refuse(Words::TAKEOVER_RESPONSE_CODE_PUBLISHED_SAME_UIID);
  }
  std::erase_if(sessions_, [&](const auto& entry) { return entry.second.player == player; });
  player->uiid = runtime::randomUuid();
  player->takeoverCode.clear();
  players_.save(*player);
  return plain(Value::List{Words::TAKEOVER_RESPONSE_SUCCESS, player->uiid});
}

Bytes Server::direct(const Form& form) {
  const std::string& kind = field(form, Words::REQUEST_PARAM_DIRECT);
  if (kind == "g") return plain(Value::List{master_.version(), COUNTRY});
  if (kind == "b") return plain("Tallowfin:100");
  throw runtime::DataError("an unknown question");
}

Bytes Server::report(const Form& form) {
  std::printf("client: %s\n", field(form, Words::REQUEST_PARAM_LOG).c_str());
  return plain(nullptr);
}

// ---- with a session ------------------------------------------------------------------------

Bytes Server::main(const Form& form) {
  const auto found = sessions_.find(field(form, Words::REQUEST_PARAM_SESSION));
  if (found == sessions_.end()) return code(Words::RESPONSE_SESSION_CLOSED);
  Session& session = found->second;
  Ptr<Packet> packet;
  try {
    const Bytes body =
        session.cipher.decrypt(runtime::fromBase64(field(form, Words::REQUEST_PARAM_ENCRYPTED)));
    RecordReader in(body);
    in.refuseUnknownTags();
    packet = CompatibleDataIO::read(in).as<Packet>();
  } catch (const std::exception& error) {
    std::printf("not readable: %s\n", error.what());
    return code(Words::RESPONSE_DECRYPT_ERROR);
  }

  // What was sent again is done once and answered as before.
  auto& answered = session.answered;
  for (const auto& [sequence, answer] : answered) {
    if (sequence == packet->sequence) return answer;
  }
  const Bytes answer = play(session, *packet);
  answered.emplace_back(packet->sequence, answer);
  if (answered.size() > ANSWERS_KEPT) answered.pop_front();
  if (repeatAnswers_ == 0 || answered.size() == 1) return answer;
  --repeatAnswers_;
  return answered[answered.size() - 2].second;
}

Bytes Server::play(Session& session, const Packet& packet) {
  Call call{packet, *session.player, master_.def()};
  ByteWriter out;
  out.u8(packet.sequence);
  try {
    CompatibleDataIO::writeAny(out, answer(call));
    if (session.masterVersion != master_.version()) {
      session.masterVersion = master_.version();
      call.tell(Words::RESPONSE_EXTRA_RELOAD_SETTING, master_.version());
    }
    if (!call.extras.empty()) CompatibleDataIO::writeAny(out, call.extras);
    players_.save(call.player);
  } catch (const std::exception& error) {
    std::printf("request 0x%08X failed: %s\n", static_cast<uint32_t>(packet.type), error.what());
    players_.restore(call.player);
    return code(Words::RESPONSE_INVALID_REQUEST);
  }
  Bytes answer = session.cipher.encrypt(out.bytes());
  answer.insert(answer.begin(), Words::RESPONSE_ENCRYPTED_WITH_SEQUENCE);
  return answer;
}

// ---- for tests -----------------------------------------------------------------------------

Bytes Server::control(const Form& form) {
  for (const auto& [name, text] : form) {
    const double value = runtime::Value(text).toNumber();
    const int32_t number = toInt(value);
    if (name == "slow") {
      slowMillis_ = number;
    } else if (name == "lose") {
      loseAnswers_ = number;
    } else if (name == "repeat") {
      repeatAnswers_ = number;
    } else if (name == "close") {
      sessions_.clear();
    } else if (name == "maintenance") {
      maintenance_ = number != 0;
    } else if (name == "version") {
      master_.setVersion(number);
    } else if (name == "veterans") {
      veterans_ = number != 0;
    } else if (name == "now") {
      runtime::installClock(&clock_);
      clock_.setUnixMillis(static_cast<int64_t>(value));
    } else {
      throw runtime::DataError("an unknown order");
    }
  }
  return plain(nullptr);
}

}  // namespace yolkmote::server
