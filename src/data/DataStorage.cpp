#include "data/DataStorage.h"

namespace yolkmote {

bool DataStorage::saveLocalData(runtime::Later<void(bool)>) {
  return false;
}

}  // namespace yolkmote
