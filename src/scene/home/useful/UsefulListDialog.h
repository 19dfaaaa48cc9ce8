#pragma once

namespace yolkmote {

/// The useful items that can be used at home.
class UsefulListDialog {
 public:
  /// `removeIconCache` lets go of the rows' pictures when the list closes.
  static void show(bool removeIconCache = true);
};

}  // namespace yolkmote
