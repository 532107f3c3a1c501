#include "servers/match/standing_landmarks.h"

#include "net/messages/message_registry.h"

namespace servers {

std::vector<P_GC_ENHANCED_LANDMARK_BUILD> standingLandmarks(const Recording& recording) {
  std::map<int32_t, P_GC_ENHANCED_LANDMARK_BUILD> byBlock;
  for (const auto& [seq, bytes] : recording.messages) {
    int32_t type = 0;
    std::memcpy(&type, bytes.data() + sizeof(int32_t), sizeof type);
    if (type != P_GC_ENHANCED_LANDMARK_BUILD::ID) continue;
    const auto told = decodeMessage(bytes);
    const auto& landmark = static_cast<const P_GC_ENHANCED_LANDMARK_BUILD&>(*told);
    byBlock[landmark.currentBlockID] = landmark;
  }
  std::vector<P_GC_ENHANCED_LANDMARK_BUILD> standing;
  for (auto& [block, landmark] : byBlock) {
    if (!landmark.isBuild) continue;
    landmark.recordingSeq = recording.messages.rbegin()->first;  // spectators ask for what follows it
    standing.push_back(landmark);
  }
  return standing;
}

}  // namespace servers
