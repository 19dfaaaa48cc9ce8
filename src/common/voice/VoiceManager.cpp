#include "common/voice/VoiceManager.h"

#include "data/compati/YolkmoteDefs.h"
#include "engine/Engine.h"
#include "vorel/core/VorelGlobal.h"

namespace yolkmote {

namespace {

/// The lists of a step may be shorter than the number of its clips.
template <class T>
T entry(const MaybeList<T>& list, size_t index) {
  return list && index < list->size() ? (*list)[index] : T();
}

}  // namespace

void VoiceManager::dispose() {
  stop();
  voice_ = nullptr;
  disposed_ = true;
}

void VoiceManager::playVoice(Ptr<const VoiceDef> voice) {
  if (disposed_) return;
  stop();
  voice_ = std::move(voice);
  step_ = -1;
  running_ = true;
  startNextStep();
}

bool VoiceManager::updateVoice() {
  if (disposed_) return false;
  if (!running_) return true;
  startDueClips();
  hideEndedClips();
  if (waiting_.empty() && playing_.empty()) running_ = startNextStep();
  return running_;
}

std::vector<std::string> VoiceManager::getPaths(const VoiceDef& voice) {
  std::vector<std::string> paths;
  for (int32_t step = 0; step < voice.length(); ++step) {
    for (const Clip& clip : clipsOf(voice, step)) paths.push_back(clip.path);
  }
  return paths;
}

std::string VoiceManager::getCombinedNames(const VoiceDef& voice) {
  std::string lines;
  for (int32_t step = 0; step < voice.length(); ++step) {
    const auto resources = voice.getResources(step);
    for (size_t i = 0; i < orEmpty(resources).size(); ++i) {
      if ((*resources)[i] > 0) lines += entry(voice.getNames(step), i) + "\n";
    }
  }
  if (!lines.empty()) lines.pop_back();
  return lines;
}

std::vector<VoiceManager::Clip> VoiceManager::clipsOf(const VoiceDef& voice, int32_t step) {
  const auto resources = voice.getResources(step);
  std::vector<Clip> clips;
  for (size_t i = 0; i < orEmpty(resources).size(); ++i) {
    const MaybeList<int32_t> offset = entry(voice.getOffsets(step), i);
    clips.push_back({vorel::VorelGlobal::makePathFromVoiceName(voice.id, (*resources)[i]),
                     {entry(voice.getNames(step), i),
                      entry(voice.getPositions(step), i),
                      {1.0 * entry(offset, 0), 1.0 * entry(offset, 1)}},
                     entry(voice.getDelays(step), i)});
  }
  return clips;
}

bool VoiceManager::startNextStep() {
  if (!voice_ || ++step_ >= voice_->length()) return false;
  stepStartTime_ = Engine::now();
  for (const Clip& clip : clipsOf(*voice_, step_)) {
    if (clip.delay <= 0) {
      start(clip);
    } else {
      // Clips of one moment stay together and start in their order.
      waiting_.insert(std::ranges::find(waiting_, clip.delay, &Clip::delay), clip);
    }
  }
  return true;
}

void VoiceManager::start(const Clip& clip) {
  const auto playing = playing_.emplace_back(std::make_shared<Playing>(Playing{clip.words}));
  const auto report = always([wanted = runtime::Weak<Playing>(playing)](const auto& handle) {
    if (const auto clip = wanted.lock()) {
      clip->handle = handle;
    } else {
      SoundManager::stopVoice(handle);  // its voice was cut off while the file loaded
    }
  });
  if (!SoundManager::playVoice(clip.path, true, 0, 0, report)) playing->handle.emplace();
  if (show_) show_(clip.words);
}

void VoiceManager::startDueClips() {
  const auto passed = static_cast<int32_t>(Engine::now() - stepStartTime_);
  std::vector<Clip> due;
  std::erase_if(waiting_, [&](const Clip& clip) {
    if (clip.delay <= passed) due.insert(due.begin(), clip);
    return clip.delay <= passed;
  });
  for (const Clip& clip : due) start(clip);
}

void VoiceManager::hideEndedClips() {
  std::vector<Words> ended;
  std::erase_if(playing_, [&](const Ptr<Playing>& clip) {
    const bool over = clip->handle && !SoundManager::isPlayingVoice(*clip->handle);
    if (over) ended.insert(ended.begin(), clip->words);
    return over;
  });
  if (hide_) std::ranges::for_each(ended, hide_);
}

void VoiceManager::stop() {
  waiting_.clear();
  for (const auto& clip : std::exchange(playing_, {})) {
    if (clip->handle) SoundManager::stopVoice(*clip->handle);
  }
}

}  // namespace yolkmote
