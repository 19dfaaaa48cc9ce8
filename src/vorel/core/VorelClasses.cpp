#include "vorel/core/VorelClasses.h"

#include "vorel/display/ContainerButton.h"
#include "vorel/text/MaskedTextField.h"
#include "vorel/text/TypingTextField.h"

namespace vorel {

void registerClasses() {
  for (const runtime::ClassInfo* info : {
           &ColorTextField::classInfo(),
           &ContainerButton::classInfo(),
           &MaskedTextField::classInfo(),
           &TypingTextField::classInfo(),
       }) {
    runtime::classes::add(*info);
  }
}

}  // namespace vorel
