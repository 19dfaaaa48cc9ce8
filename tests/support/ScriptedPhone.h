#pragma once

#include <algorithm>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "platform/phone/Phone.h"

/// A phone that the test plays, installed while it lives: it notes what is asked of it, answers as
/// told beforehand, and reports at the test's word.
///
///   ScriptedPhone phone(phone::Platform::IOS, {"tuvnative.ane"});
///   phone.answers["isIAPEnabled"] = true;
///   startWhatAsks();
///   phone.report("iap_purchaseSucceeded");
class ScriptedPhone {
 public:
  using Value = runtime::Value;

  ScriptedPhone(phone::Platform platform, std::set<std::string> extensions)
      : phone_(std::make_shared<Phone>(*this, platform, std::move(extensions))) {
    phone::install(phone_);
  }
  ScriptedPhone(const ScriptedPhone&) = delete;
  ~ScriptedPhone() { phone::install(nullptr); }

  /// By the name of the function; null for all others.
  std::map<std::string, Value, std::less<>> answers;
  /// "function" or "function(argument,argument)", since the last call.
  std::vector<std::string> takeCalls() { return std::exchange(calls_, {}); }

  /// The status reaches the listeners of all open extensions at once.
  void report(const std::string& code, const std::string& level = "") {
    for (Context* context : std::vector<Context*>(*open_)) context->tellListener(code, level);
  }

  bool hasCamera = true;
  /// What the player says when the system asks; an error for what can't be asked.
  std::map<phone::Permission, bool> willAllow;
  runtime::Later<void(const std::string&)> noticeToken;  ///< set while the program waits for it

 private:
  class Context : public phone::NativeContext {
   public:
    explicit Context(ScriptedPhone& script) : script_(script), open_(script.open_) {
      open_->push_back(this);
    }
    ~Context() override { std::erase(*open_, this); }
    using NativeContext::tellListener;

    Value call(std::string_view function, const Value::List& arguments) override {
      std::string call(function);
      if (!arguments.empty()) call += "(" + Value(arguments).print() + ")";
      script_.calls_.push_back(call);
      const auto answer = script_.answers.find(function);
      return answer == script_.answers.end() ? Value() : answer->second;
    }

   private:
    ScriptedPhone& script_;
    const std::shared_ptr<std::vector<Context*>> open_;
  };

  class Phone : public phone::Phone {
   public:
    Phone(ScriptedPhone& script, phone::Platform platform, std::set<std::string> extensions)
        : script_(script), platform_(platform), extensions_(std::move(extensions)) {}
    phone::Platform platform() const override { return platform_; }
    std::string operatingSystem() const override { return "iPhone OS 9.1"; }
    std::unique_ptr<phone::NativeContext> open(const std::string& id, const std::string&) override {
      if (!extensions_.count(id)) throw phone::MissingExtension("no " + id);
      return std::make_unique<Context>(script_);
    }
    bool hasCamera() const override { return script_.hasCamera; }
    void requestPermission(phone::Permission permission,
                           runtime::Later<void(bool)> callback) override {
      callback(script_.willAllow.at(permission));
    }
    void subscribeToNotices(runtime::Later<void(const std::string&)> callback) override {
      script_.noticeToken = callback;
    }

   private:
    ScriptedPhone& script_;
    const phone::Platform platform_;
    const std::set<std::string> extensions_;
  };

  std::shared_ptr<Phone> phone_;
  /// Shared, because an extension may be closed after the phone is gone.
  std::shared_ptr<std::vector<Context*>> open_ = std::make_shared<std::vector<Context*>>();
  std::vector<std::string> calls_;
};
