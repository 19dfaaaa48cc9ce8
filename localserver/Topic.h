#pragma once

#include "data/compati/TuvServletConstants.h"
#include "localserver/Call.h"

namespace yolkmote::server {

using Words = TuvServletConstants;

/// The fields of a plain HTTP request, in their order.
struct Form : std::vector<std::pair<std::string, std::string>> {
  using vector::vector;
  /// Throws when there is none.
  const std::string& field(std::string_view name) const;
};

/// What a topic adds to the server. Each file of requests/ fills in its part, in the order of
/// requests/Topics.cpp, and hooks of one kind run in that order.
///
///   void shopTopic(Topic& topic) {
///     topic.answer(Words::PURCHASE_ITEM, buy);
///     topic.after(Words::GENERAL_ENTER_HOME, postDailyBonus);
///     topic.fill(Words::HOME_GET_INFO, 3, hasFreeDraw);
///     topic.order("pass", beginPass);
///   }
class Topic {
 public:
  using Request = Value (*)(Call&);
  using Hook = void (*)(Call&);
  using Countdown = void (*)(Call&, int32_t passedSecs);
  using ExtraReader = void (*)(Call&, const std::string& value);
  using WorldOrder = void (*)(World&, const std::string& text);
  using Servlet = Value (*)(World&, const Form&);

  /// Stands for both the login and the silent one.
  static constexpr int32_t LOGIN = Words::GENERAL_INIT_AT_LOGIN;

  /// A request's function changes the players as it likes; when it throws, the request was invalid.
  /// One that has paid, granted or posted is refused when the same packet comes again after a
  /// silent login.
  void answer(int32_t type, Request request);
  /// For a function that knows by itself what it has done already: it is asked again.
  void answerAgain(int32_t type, Request request);
  /// Gives one element of the list that another topic answers.
  void fill(int32_t type, size_t index, Request element);

  /// Around another topic's request, and around every request. Those after every request come last.
  void before(int32_t type, Hook hook) { requests[type].before.push_back(hook); }
  void after(int32_t type, Hook hook) { requests[type].after.push_back(hook); }
  void beforeEach(Hook hook) { hooksBefore.push_back(hook); }
  void afterEach(Hook hook) { hooksAfter.push_back(hook); }
  /// Whenever a player is reached, by his own request or another's. What it does must follow from
  /// the time alone: unless something else changes him, it is done anew from where he was.
  void countdown(Countdown countdown) { countdowns.push_back(countdown); }
  /// For each extra of a packet that begins with the key; never twice for one packet.
  void readExtra(const std::string& key, ExtraReader reader) { extraReaders[key] = reader; }

  /// Adds to what every new player, and every veteran, has.
  void newPlayer(Hook hook) { newPlayerHooks.push_back(hook); }
  void veteran(Hook hook) { veteranHooks.push_back(hook); }

  /// An order of `control` for the chosen player: "give=8,3,10" comes as call.text(), and as
  /// call.number(0) to call.number(2).
  void order(const std::string& name, Hook order) { playerOrders[name] = order; }
  /// One that needs no player.
  void order(const std::string& name, WorldOrder order) { worldOrders[name] = order; }

  /// Answers "/ykm/NAME", which needs no session.
  void servlet(const std::string& name, Servlet servlet) { servlets[name] = servlet; }
  /// Answers one question of the servlet "direct".
  void direct(const std::string& question, Servlet servlet) { directAnswers[question] = servlet; }

  // What has been added, for those who play it.
  struct Handling {
    Request request = nullptr;
    bool answersAgain = false;
    std::vector<Hook> before, after;
    std::map<size_t, Request> elements;
  };
  IdMap<Handling> requests;
  std::vector<Hook> hooksBefore, hooksAfter, newPlayerHooks, veteranHooks;
  std::vector<Countdown> countdowns;
  TextMap<ExtraReader> extraReaders;
  TextMap<Hook> playerOrders;
  TextMap<WorldOrder> worldOrders;
  TextMap<Servlet> servlets, directAnswers;
};

/// What all topics have added.
const Topic& topics();

/// For requests whose answer nobody reads.
Value nothing(Call& call);

}  // namespace yolkmote::server
