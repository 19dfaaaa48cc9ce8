/*
 * Holds the program's single DataHooks, created at the first call of dataHooks().
 */
#include "data/DataHooks.h"

#include "platform/runtime/Shutdown.h"

namespace yolkmote {

DataHooks& dataHooks() {
  static runtime::Lasting<DataHooks> hooks;
  return *hooks;
}

}  // namespace yolkmote
