#include "Noise.h"
#include "Sound.h"
#include "platform/runtime/Muxer.h"

namespace packer {

runtime::Bytes toMp3(const Stereo& sound) {
  runtime::Muxer muxer("mp3");
  const auto track = muxer.addSoundTrack("libmp3lame", RATE, [](AVCodecContext& codec) {
    codec.flags |= AV_CODEC_FLAG_QSCALE;
    codec.global_quality = 4 * FF_QP2LAMBDA;  // about 150 kbit a second for music, less for effects
  });
  muxer.start("id3v2_version=0");
  muxer.addSound(track, sound.left, sound.right);
  return muxer.finish();
}

}  // namespace packer
