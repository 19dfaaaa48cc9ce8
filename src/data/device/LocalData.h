#pragma once

#include "data/compati/Record.h"
#include "platform/quorral/textures/Texture.h"
#include "platform/runtime/ObjectStore.h"

namespace yolkmote {

struct LocalMailData;
struct LocalMessageData;
struct LocalSentMailData;
using runtime::Later;

/// The settings of this device, and what must outlast the program until the server has it. Nothing
/// is stored before DataStorage::saveLocalData(), which the functions that say "saves" call.
class LocalData : public runtime::StoredRecord, public std::enable_shared_from_this<LocalData> {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  void writeExternal(runtime::ByteWriter& output) const override;
  void readExternal(runtime::ByteReader& input) override;

  /// Forgets what belongs to an account. Without `resetLocale` the language stays.
  void reset(bool resetLocale = true);

  // The player at the last login.
  std::string friendKey;
  std::string playerName;
  int32_t gender = 0;

  // ---- language, sound, camera, lists ------------------------------------------------------
  const std::string& getLocale() const { return locale_; }  ///< empty: not chosen yet
  void setLocale(const std::string& locale) { locale_ = locale; }
  bool needSelectLocale = false;  ///< not stored
  bool isNeedDownloadFirstRsrc() const { return needDownloadFirstRsrc_; }
  void setNeedDownloadFirstRsrc(bool needed) { needDownloadFirstRsrc_ = needed; }

  // 0 to 1; stored in hundredths.
  double musicVolume = 1;
  double effectVolume = 1;
  double voiceVolume = 1;
  bool isUseSoundPool() const { return !noUseSoundPool_; }
  void setNoUseSoundPool(bool off) { noUseSoundPool_ = off; }

  bool isARMode() const { return arMode_; }
  void setARMode(bool on) { arMode_ = on; }
  // Only Android asks again after a refusal, so elsewhere both are false.
  bool isRequestedFirstARPermissions() const;
  bool isRequestedFirstStoragePermission() const;
  void setRequestedARPermissions(bool requested) { requestedFirstPermissionAR_ = requested; }
  void setRequestedStoragePermission(bool requested) {
    requestedFirstStoragePermission_ = requested;
  }

  int32_t getFriendSortType() const { return friendSortType_; }  ///< of FriendSortUtil
  void setFriendSortType(int32_t type) { friendSortType_ = type; }

  // ---- what the server was told last -------------------------------------------------------
  const std::string& getPushToken() const { return pushToken_; }
  void setPushToken(const std::string& token) { pushToken_ = token; }
  bool checkSamePushToken(const std::string& token) const { return pushToken_ == token; }
  const std::string& getAppsFlyerUid() const { return appsFlyerUid_; }
  void setAppsFlyerUid(const std::string& uid) { appsFlyerUid_ = uid; }
  std::string tempIdfv;  ///< the device id of the last login; not stored

  // ---- receipts of purchases that are still to be sent, by uid, the oldest first ------------
  void addReceipt(int32_t uid, const std::string& receipt);
  std::string getOldestReceipt(int32_t uid) const;  ///< empty for none
  std::string shiftReceipt(int32_t uid);            ///< takes the oldest
  void removeReceipt(int32_t uid, const std::string& receipt);
  bool existsReceipt(int32_t uid) const { return !getOldestReceipt(uid).empty(); }

  // ---- touches that the server hasn't heard of, by touch index ------------------------------
  void incrementPendingNum(int32_t index);
  int32_t getPendingNum(int32_t index) const;
  bool existsPendingNum() const;  ///< false, too, before the login
  void addPendingBonusValue(int32_t value) { pendingBonusValues_ += value; }
  /// Takes the sum. The counters, which go with it, are taken next, and save both.
  int32_t popPendingBonusValues();
  MaybeList<int32_t> popPendingNums();  ///< null before the login
  /// Adds what was taken and reached nobody. The sum goes first, and this saves both.
  void giveBackPendingNums(const std::vector<int32_t>& nums);
  bool isTouchStarted = false;  ///< something was touched since the login; not stored
  /// Touches on the way to the next touch event; not stored.
  int32_t getTouchNumForEvent() const { return touchNumForEvent_; }
  void incrementTouchNumForEvent() { ++touchNumForEvent_; }

  // Money given in the room of a friend: only that of the last one is kept.
  void incrementPendingFriendTouchEventCount(int32_t encodedUid, int32_t amount);
  struct FriendMoney {
    int32_t encodedUid, amount;
  };
  std::optional<FriendMoney> popPendingFriendTouchEventCounts();  ///< takes it and saves

  // ---- social networks: 0 Twitter, 1 Facebook ----------------------------------------------
  /// Keeps a picture. Its texture is there, and the callback called, once it is decoded.
  void setSnsImageByteArray(int32_t snsType, const Bytes& picture, bool save,
                            Later<void(Ptr<quorral::Texture>)> callback = {});
  Ptr<const Bytes> getSnsImageByteArray(int32_t snsType) const;     ///< null for none
  Ptr<quorral::Texture> getSnsImageTexture(int32_t snsType) const;  ///< null for none
  const IdMap<Ptr<quorral::Texture>>& getAllSnsImageTexture() const { return snsTextures_; }
  void restorationSnsImageByByteArray();

  // Ids of friends who play, and names of friends by id.
  const std::vector<std::string>& getTwitterUids() const { return twitter_.uids; }
  void setSnsTwitterUids(const std::vector<std::string>& uids) { twitter_.uids = uids; }
  void addSnsTwitterUid(const std::string& uid) { twitter_.uids.push_back(uid); }
  void setTwitterNameMap(const TextMap<std::string>& names) { twitter_.names = names; }
  std::string getTwitterName(const std::string& uid) const { return twitter_.name(uid); }
  void resetSnsTwitterLink() { twitter_ = {}; }
  const std::vector<std::string>& getSnsFacebookUids() const { return facebook_.uids; }
  void setSnsFacebookUids(const std::vector<std::string>& uids) { facebook_.uids = uids; }
  void addSnsFacebookUid(const std::string& uid) { facebook_.uids.push_back(uid); }
  void setFacebookFriendNameMap(const TextMap<std::string>& names) { facebook_.names = names; }
  std::string getFacebookName(const std::string& uid) const { return facebook_.name(uid); }
  void resetFacebookLink() { facebook_ = {}; }

  // ---- advertising -------------------------------------------------------------------------
  // Companies and their rates, as the server lists them: "a:50,b:30". Companies that a new text
  // leaves out keep their rates. Not stored.
  void setInterstitialAdsRate(const std::string& text) { interstitialAds_.set(text); }
  void setBannerAdsRate(const std::string& text);
  void setVideoAdsRate(const std::string& text) { videoAds_.set(text); }
  const std::vector<std::string>& getInterstitialAdsList() const {
    return interstitialAds_.companies;
  }
  const std::vector<std::string>& getBannerAdsList() const { return bannerAds_.companies; }
  const std::vector<std::string>& getVideoAdsList() const { return videoAds_.companies; }
  int32_t getInterstitialAdsRate(const std::string& company) const {
    return interstitialAds_.rate(company);
  }
  int32_t getVideoAdsRate(const std::string& company) const { return videoAds_.rate(company); }
  int32_t getBannerAdsRate(const std::string& company) const;
  bool isEnableBanner(const std::string& company) const;
  /// How many seconds of a round each company's banner is shown, the longest first.
  struct TimeShare {
    std::string company;
    double secs;
  };
  const std::vector<TimeShare>& getBannerAdsTimeRate() const { return bannerTimeShares_; }
  int32_t getbannerAdsTimeCompanyRate(const std::string& company) const;
  void setPriorityvideoAdsCompanyList(const std::string& text);
  const std::vector<std::string>& getPriorityvideoAdsCompanyList() const {
    return priorityVideoCompanies_;
  }

  int32_t getInterstitialIntervalSecs() const { return interstitialIntervalSecs_; }
  /// The second at which the last one was shown.
  void setInterstitialIntervalSecs(int32_t secs) { interstitialIntervalSecs_ = secs; }
  int32_t showedPriorityVideoCount = 0;
  void setPriorityDate();  ///< today the most priority videos were shown
  bool notEqualShowedPriorityVideoDate() const;
  /// From this second on videos are prepared for the next reward.
  int32_t videoAdRewardUpdateTimeSecs = 0;
  bool canShowVideo() const;

  // ---- mails and messages, which only old settings can hold ---------------------------------
  using Mail = Ptr<LocalMailData>;
  using SentMail = Ptr<LocalSentMailData>;
  using Message = Ptr<LocalMessageData>;
  void addLocalMailData(const Mail& mail);  ///< unless its key is known
  void removeLocalMailData(int32_t uniqueKey);
  void replyLocalMailData(int32_t uniqueKey);
  const std::vector<Mail>& getLocalMailData() const { return mails_; }
  void deleteLocalMailData() { mails_.clear(); }
  void addMyMailToLocalData(int32_t destinationEncodedUid, const std::string& playerName,
                            const std::string& message, int32_t receivedMailUKey);
  void addMyLocalMailData(const SentMail& mail) { sentMails_.push_back(mail); }
  const std::vector<SentMail>& getMyLocalMailData() const { return sentMails_; }
  SentMail getMySentMailByUniqukey(int32_t receivedMailUKey) const;
  void addOperatorMessageData(int32_t uniqueKey, const Message& message);  ///< unless it is known
  void removeOperatorMessageData(int32_t uniqueKey) { messages_.erase(uniqueKey); }
  IdMap<Message> getOperatorMessageMap() const;
  void deleteOperatorMessageData() { messages_.clear(); }

 private:
  struct Date {
    int32_t year, month, day;  ///< month and day from 1

    static Date today();
    static std::optional<Date> fromText(const std::string& text);
    std::string toText() const;
    bool operator==(const Date&) const = default;
  };
  struct SnsFriends {
    std::vector<std::string> uids;
    TextMap<std::string> names;
    std::string name(const std::string& uid) const;  ///< empty for a stranger
  };
  struct AdRates {
    std::vector<std::string> companies;
    TextMap<std::string> rates;
    void set(const std::string& text);
    int32_t rate(const std::string& company) const;
  };

  // Stored.
  bool requestedFirstPermissionAR_ = false;
  bool requestedFirstStoragePermission_ = false;
  bool arMode_ = true;
  bool needDownloadFirstRsrc_ = false;
  IdMap<std::vector<std::string>> receipts_;
  std::vector<Mail> mails_;
  std::vector<SentMail> sentMails_;
  IdMap<Message> messages_;
  std::string pushToken_, locale_, appsFlyerUid_;
  bool noUseSoundPool_ = false;
  std::vector<int32_t> pendingNums_;
  int32_t pendingBonusValues_ = 0;
  int32_t pendingFriendEncodedUid_ = 0, pendingFriendPresentMoney_ = 0;
  IdMap<Ptr<const Bytes>> snsPictures_;
  SnsFriends twitter_, facebook_;
  int32_t interstitialIntervalSecs_ = 0;
  int32_t friendSortType_ = 0;
  std::optional<Date> priorityVideoDate_;

  // Not stored.
  int32_t touchNumForEvent_ = 0;
  IdMap<Ptr<quorral::Texture>> snsTextures_;
  AdRates interstitialAds_, bannerAds_, videoAds_;
  std::vector<TimeShare> bannerTimeShares_;
  std::vector<std::string> priorityVideoCompanies_;
};

}  // namespace yolkmote
