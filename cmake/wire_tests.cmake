# The tests of sockets and transfers with no more than they need, so that the thread sanitizer's build is short:
#   tools/build thread && build/thread/pavlek_wire_tests
set(sources
  net/game/wire_test engine/transfer_test
  core/mlog core/time_manager data/records/codec data/records/dates data/records/named_fields
  net/messages/message_registry net/messages/chat net/messages/errors net/messages/lobby net/messages/login
  net/messages/match_turn)
list(TRANSFORM sources REPLACE ".+" "src/\\0.cpp")
add_executable(pavlek_wire_tests EXCLUDE_FROM_ALL ${sources})
target_include_directories(pavlek_wire_tests PRIVATE src)
target_link_libraries(pavlek_wire_tests PRIVATE engine net_game pavlek_libraries GTest::gmock_main)
pavlek_use_common_header(pavlek_wire_tests common_test)
