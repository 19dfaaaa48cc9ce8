/*
 * Answers questions about creature and voice definitions. The steps of a voice count from 0: with
 * rsrc above 0, the definition's own fields make step 0 and the entries of params follow it. Each
 * getter tries that base step first and then asks param() for the entry.
 */
#include "data/compati/YolkmoteDefs.h"

#include "data/compati/ItemParam.h"

namespace yolkmote {

bool YolkmoteDef::existsHappening() const {
  return std::ranges::any_of(orEmpty(roulettes), [](const Ptr<PossibleRouletteParam>& roulette) {
    // A null sector is skipped before its type is read.
    return roulette && roulette->type == ROULETTE_HAPPENING;
  });
}

int32_t VoiceDef::length() const {
  return (rsrc > 0 ? 1 : 0) + static_cast<int32_t>(orEmpty(params).size());
}

const VoiceParam* VoiceDef::param(int32_t step) const {
  // With rsrc above 0 and two params, length() is 3: step 2 reads entry 1, while steps 0 and 3
  // fall outside the list and give null.
  const int32_t index = rsrc > 0 ? step - 1 : step;
  const auto& list = orEmpty(params);
  return index >= 0 && static_cast<size_t>(index) < list.size()
             ? list[static_cast<size_t>(index)].get()
             : nullptr;
}

MaybeList<int32_t> VoiceDef::getResources(int32_t step) const {
  if (isBaseStep(step)) return std::vector{rsrc};
  const VoiceParam* lines = param(step);
  return lines ? lines->resources : std::nullopt;
}

MaybeList<std::string> VoiceDef::getNames(int32_t step) const {
  if (isBaseStep(step)) return std::vector{name};
  const VoiceParam* lines = param(step);
  return lines ? lines->names : std::nullopt;
}

MaybeList<int32_t> VoiceDef::getDelays(int32_t step) const {
  if (isBaseStep(step)) return std::vector{0};
  const VoiceParam* lines = param(step);
  return lines ? lines->delays : std::nullopt;
}

MaybeList<int32_t> VoiceDef::getPositions(int32_t step) const {
  if (isBaseStep(step)) return std::vector{position};
  const VoiceParam* lines = param(step);
  return lines ? lines->positions : std::nullopt;
}

MaybeList<MaybeList<int32_t>> VoiceDef::getOffsets(int32_t step) const {
  if (isBaseStep(step)) return std::vector<MaybeList<int32_t>>{offset};
  const VoiceParam* lines = param(step);
  return lines ? lines->offsets : std::nullopt;
}

}  // namespace yolkmote
