/*
 * Signs one fixed address, its query and its oauth_ fields with two secrets and compares the
 * Base64 text with a known result, so a slip in order, escaping or key joining shows.
 */
#include "net/OAuth.h"

#include <gtest/gtest.h>

using namespace yolkmote;

TEST(OAuth, SignsTheExampleOfItsStandard) {
  EXPECT_EQ(
      oauth::signature({.url = "http://photos.example.net/photos?file=vacation.jpg&size=original"},
                       {{"oauth_consumer_key", "dpf43f3p2l4k3l03"},
                        {"oauth_token", "nnpp935s01sl7vtp"},
                        {"oauth_signature_method", "HMAC-SHA1"},
                        {"oauth_timestamp", "137131202"},
                        {"oauth_nonce", "chapoH"}},
                       "kd94hf93k423kf44", "pfkkdhi9sl3r4s00"),
      "MdpQcU8iPSUjWoN/UDMsK2sui9I=");
}
