/*
 * Plays sounds on the mixer for a game that knows them only by number. load decodes a file and
 * gives a sound id, play turns that into a stream id, and stop and volume take the stream id. Both
 * kinds of id start at 1, which leaves 0 free as play's answer for failure.
 */
#include "platform/phone/SimulatedSoundPool.h"

#include <fstream>

#include "platform/runtime/ByteStream.h"

namespace phone {

namespace {

/// As the mixer takes the volumes of the two sides, which are the arguments 1 and 2.
struct Loudness {
  explicit Loudness(const Value::List& arguments) {
    // The louder side sets the volume, and the difference relative to it the pan: left 0.5 and
    // right 1 give volume 1 and pan 0.5. Silence on both sides would divide by zero, so its pan is
    // 0.
    const double left = arguments.at(1).asNumber(), right = arguments.at(2).asNumber();
    volume = std::max(left, right);
    pan = volume > 0 ? (right - left) / volume : 0;
  }
  double volume, pan;
};

}  // namespace

SimulatedSoundPool::SimulatedSoundPool(std::shared_ptr<SimulatedDevice> device)
    : SimulatedContext(std::move(device)) {
  functions_ = {
      {"init", nothing},
      {"load", [this](auto& arguments) { return load(arguments.at(0).asText()); }},
      {"unload", [this](auto& arguments) { return sounds_.erase(arguments.at(0).asInt()) > 0; }},
      {"play", [this](auto& arguments) { return play(arguments); }},
      {"stop", [this](auto& arguments) { return stop(arguments.at(0).asInt()); }},
      {"volume", [this](auto& arguments) { return setVolume(arguments); }}};
}

int32_t SimulatedSoundPool::load(const std::string& path) {
  // Taken before decoding, so that the failure event can name it too.
  const int32_t id = ++lastSound_;
  std::ifstream file(path, std::ios::binary);
  try {
    sounds_.emplace(id, runtime::Sound::decode(runtime::Bytes(std::istreambuf_iterator(file), {})));
    report("SOUND_LOAD_COMPLETED", std::to_string(id));
  } catch (const runtime::DataError&) {
    report("SOUND_LOAD_FAILED", std::to_string(id));
  }
  return id;
}

int32_t SimulatedSoundPool::play(const Arguments& arguments) {
  const auto sound = sounds_.find(arguments.at(0).asInt());
  if (sound == sounds_.end()) return 0;
  const Loudness loudness(arguments);
  const int32_t loops = arguments.at(3).asInt();
  // A negative loop count means endless and becomes the largest int32_t. The last argument is
  // clamped, so 3 counts as 2.
  const auto channel = sound->second->play(
      0, loops < 0 ? std::numeric_limits<int32_t>::max() : loops, loudness.volume, loudness.pan,
      std::clamp(arguments.at(4).asNumber(), 0.5, 2.0));
  if (!channel) return 0;
  const int32_t stream = ++lastStream_;
  streams_[stream] = channel;
  channel->onEnd(runtime::guard(this, [this, stream] { streams_.erase(stream); }));
  return stream;
}

Value SimulatedSoundPool::stop(int32_t stream) {
  // The stream leaves the map before it is stopped, so an onEnd handler finds nothing more to
  // erase.
  if (const auto playing = streams_.extract(stream)) playing.mapped()->stop();
  return nullptr;
}

Value SimulatedSoundPool::setVolume(const Arguments& arguments) {
  if (const auto stream = streams_.find(arguments.at(0).asInt()); stream != streams_.end()) {
    const Loudness loudness(arguments);
    stream->second->setVolume(loudness.volume);
    stream->second->setPan(loudness.pan);
  }
  return nullptr;
}

}  // namespace phone
