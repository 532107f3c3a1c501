// Feeds broken messages to the decoders of all messages. An input is one message as it would arrive.
#include "net/messages/message_registry.h"

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t most);

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  MessagePtr message;
  try {
    message = decodeMessage({data, size});
  } catch (const data::CodecError& error) {
    if (error.at > size) std::abort();
    return 0;
  }
  // What was understood can be sent on, and is then understood in the same way.
  const auto bytes = message->Encoding();
  if (decodeMessage(bytes)->Encoding() != bytes) std::abort();
  return 0;
}

// Random bytes hardly ever name a message, let alone fill it. So now and then one is begun anew.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t most, unsigned seed) {
  constexpr size_t head = 8;  // size and type
  const auto kinds = allMessageKinds();
  const MessageKind& kind = *kinds[seed / 8 % kinds.size()];
  if (size < head || seed % 8 == 0) {
    const auto bytes = kind.make()->Encoding();
    size = std::min(bytes.size(), most);
    std::copy_n(bytes.begin(), size, data);
  }
  if (size <= head) return LLVMFuzzerMutate(data, size, most);
  return head + LLVMFuzzerMutate(data + head, size - head, most - head);
}
