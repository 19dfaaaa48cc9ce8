/*
 * Runs HTTP calls on libcurl's multi interface, moved along by update() without waiting for the
 * network. start() puts a call into transfers_, where it may queue until beginWaiting() gives it a
 * curl handle; drive() then lets curl move the bytes. Finished and silent transfers leave the list
 * through end(), which puts their answers into answered_. Only the last step of update() hands
 * these to the calls, when no loop over transfers_ is running, so a callback may start new calls.
 */
#include "platform/runtime/CurlHttpClient.h"

#include <curl/curl.h>

#include <cstdlib>
#include <new>
#include <stdexcept>

#include "platform/runtime/Clock.h"
#include "platform/runtime/Text.h"

namespace runtime {

namespace {

// Counted from the last header or body data received, not from the start, so a slow but steady
// download may take far longer.
constexpr uint32_t SILENCE_MILLIS = 20'000;
/// A screen asks for a hundred pictures at once. Further downloads wait their turn; POSTs, which
/// the player waits for, never do.
constexpr int32_t MOST_DOWNLOADS = 8;
constexpr long MOST_REDIRECTS = 10;
/// A larger answer may have no end.
constexpr size_t LARGEST_ANSWER = 64 << 20;
/// Of reading and writing in one frame, however fast the data come.
constexpr int32_t MOST_ROUNDS = 8;

/// Whom no proxy can reach for us: this machine, besides those that the user names.
std::string hostsWithoutProxy() {
  const char* named = std::getenv("no_proxy");
  if (!named) named = std::getenv("NO_PROXY");
  const std::string all = "*", here = "localhost,127.0.0.0/8,::1";
  return !named ? here : named == all ? all : here + "," + named;
}

}  // namespace

// One call with its curl handle. It must stay at one address, which curl keeps for the callbacks
// and for CURLINFO_PRIVATE; hence no copies, and a std::list to hold it.
class CurlHttpClient::Transfer {
 public:
  explicit Transfer(Ptr<HttpCall> call) : call(std::move(call)) {}
  Transfer(const Transfer&) = delete;
  Transfer& operator=(const Transfer&) = delete;
  ~Transfer() {
    if (!easy_) return;
    // The order matters: the handle leaves the multi handle before it is freed, and the header
    // list outlives the handle that refers to it.
    curl_multi_remove_handle(multi_, easy_);
    curl_easy_cleanup(easy_);
    curl_slist_free_all(headers_);
  }

  bool begun() const { return easy_; }
  bool isDownload() const { return call->request().method == HttpRequest::Method::Get; }
  // A transfer that still queues can't fall silent, however long it waits.
  bool silent() const { return begun() && getTimer() - lastReceived_ >= SILENCE_MILLIS; }

  void begin(CURLM* multi) {
    multi_ = multi;
    easy_ = curl_easy_init();
    if (!easy_) throw std::bad_alloc();
    // Silence counts from here at first, so a server that never replies is given up too.
    lastReceived_ = getTimer();
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_URL, call->request().url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, MOST_REDIRECTS);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_NOPROXY, hostsWithoutProxy().c_str());
    // Without it, ending a transfer waits for a name server that may never answer.
    set(CURLOPT_QUICK_EXIT, 1L);
    set(CURLOPT_WRITEFUNCTION, &Transfer::receiveBody);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_HEADERFUNCTION, &Transfer::receiveHeader);
    set(CURLOPT_HEADERDATA, this);
    if (const std::string& authorization = call->request().authorization; !authorization.empty()) {
      // A line break would begin another header.
      const std::string line = authorization.substr(0, authorization.find_first_of("\r\n"));
      // curl copies the string into the list but only borrows the list itself, so headers_ keeps
      // it until the destructor.
      headers_ = curl_slist_append(nullptr, ("Authorization: " + line).c_str());
      set(CURLOPT_HTTPHEADER, headers_);
    }
    if (!isDownload()) {
      // The form dies with this block, so curl has to copy it. The size must be set before, as it
      // tells curl how much to copy.
      const std::string form = formText(call->request().form);
      set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(form.size()));
      set(CURLOPT_COPYPOSTFIELDS, form.c_str());
    }
    curl_multi_add_handle(multi_, easy_);
  }

  // Moves the body out, so it works once. A curl failure outranks the status: a connection cut
  // after a 200 gives Error::Connection with status 200. An error status keeps its body.
  HttpAnswer takeAnswer(CURLcode result) {
    HttpAnswer answer;
    long status = 0;
    const char* url = nullptr;
    curl_easy_getinfo(easy_, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(easy_, CURLINFO_EFFECTIVE_URL, &url);
    answer.status = static_cast<int32_t>(status);
    answer.url = url ? url : "";
    answer.body = std::move(body_);
    if (result != CURLE_OK) {
      answer.error = HttpAnswer::Error::Connection;
      answer.message = curl_easy_strerror(result);
    } else if (status < 200 || status > 299) {
      answer.error = HttpAnswer::Error::Status;
      answer.message = "HTTP status " + toText(answer.status);
    }
    return answer;
  }

  const Ptr<HttpCall> call;

 private:
  // curl_easy_setopt is variadic and reads the value in the type that the option expects, so plain
  // numbers must come as long, like 1L.
  template <class T>
  void set(CURLoption option, T value) {
    const CURLcode result = curl_easy_setopt(easy_, option, value);
    if (result != CURLE_OK) throw std::runtime_error(curl_easy_strerror(result));
  }

  static size_t receiveBody(const char* data, size_t, size_t length, Transfer* self) {
    self->lastReceived_ = getTimer();
    // Taking less than was offered makes curl abort the transfer, which takeAnswer() then reports
    // as Error::Connection.
    if (self->body_.size() + length > LARGEST_ANSWER) return 0;
    self->body_.insert(self->body_.end(), data, data + length);
    return length;
  }
  static size_t receiveHeader(const char*, size_t, size_t length, Transfer* self) {
    self->lastReceived_ = getTimer();
    return length;
  }

  CURLM* multi_ = nullptr;
  CURL* easy_ = nullptr;
  curl_slist* headers_ = nullptr;
  uint32_t lastReceived_ = 0;
  Bytes body_;
};

CurlHttpClient::CurlHttpClient() {
  curl_global_init(CURL_GLOBAL_DEFAULT);
  multi_ = curl_multi_init();
  if (!multi_) throw std::bad_alloc();
}

CurlHttpClient::~CurlHttpClient() {
  // The transfers take their handles out of multi_, so they must go before it.
  transfers_.clear();
  curl_multi_cleanup(multi_);
  curl_global_cleanup();
}

void CurlHttpClient::start(Ptr<HttpCall> call) {
  transfers_.emplace_back(std::move(call));
  beginWaiting();
  drive();
}

void CurlHttpClient::drive() {
  int running = 0, active = 0;
  // Each round moves what is ready, then a poll that doesn't wait tells whether more has come
  // meanwhile.
  for (int32_t round = 0; round < MOST_ROUNDS; ++round) {
    curl_multi_perform(multi_, &running);
    if (running == 0) return;
    curl_multi_poll(multi_, nullptr, 0, 0, &active);
    if (active == 0) return;
  }
}

void CurlHttpClient::beginWaiting() {
  int32_t downloads = 0;
  for (const Transfer& transfer : transfers_)
    downloads += transfer.begun() && transfer.isDownload();
  for (Transfer& transfer : transfers_) {
    // With 8 downloads running, a waiting GET is passed over, but a POST behind it still begins.
    if (transfer.begun() || (transfer.isDownload() && downloads == MOST_DOWNLOADS)) continue;
    transfer.begin(multi_);
    downloads += transfer.isDownload();
  }
}

void CurlHttpClient::end(const Transfer& transfer, HttpAnswer answer) {
  // The call is copied first, because the next line destroys the transfer.
  answered_.emplace_back(transfer.call, std::move(answer));
  transfers_.remove_if([&](const Transfer& other) { return &other == &transfer; });
}

void CurlHttpClient::endFinished() {
  int left = 0;
  while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
    Transfer* transfer = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    // end() frees the easy handle, after which curl's message may no longer be read.
    end(*transfer, transfer->takeAnswer(message->data.result));
  }
}

void CurlHttpClient::endSilent() {
  for (auto next = transfers_.begin(); next != transfers_.end();) {
    // Steps on before end() can remove this element; in a list the other iterators stay valid.
    const Transfer& transfer = *next++;
    if (transfer.silent()) end(transfer, {HttpAnswer::Error::Silence, "the server fell silent"});
  }
}

void CurlHttpClient::update() {
  // Calls that have already ended go first, so their places are free when beginWaiting() counts.
  transfers_.remove_if([](const Transfer& transfer) { return transfer.call->ended(); });
  beginWaiting();
  drive();
  endFinished();
  endSilent();
  // A callback may throw, cancel other calls and send new ones.
  while (!answered_.empty()) {
    // Taken out before finish(), so an answer whose callback throws isn't delivered twice; those
    // behind it wait for the next update().
    const auto [call, answer] = std::move(answered_.front());
    answered_.pop_front();
    call->finish(answer);
  }
}

}  // namespace runtime
