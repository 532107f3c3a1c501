// What is heard. Without a device everything goes on as with one, only silently: a sound still takes its
// time.
#pragma once

#include "engine/component.h"
#include "engine/mixer.h"
#include "engine/sound.h"

namespace engine {

class AudioSource : public Component {
 public:
  bool loop = false;               // takes effect with the next play
  bool playAutomatically = false;  // plays whenever the object appears
  std::string path;                // of a sound in the store, for templates

  Mixer::Place place = Mixer::Place::middle;  // the place of this source's own sound

  void setSound(SoundPtr sound);
  const SoundPtr& sound() const { return sound_; }
  void setVolume(float volume);  // 0 to 1
  float volume() const { return volume_; }

  void play();  // from the start, or on from where it was paused
  void pause();
  void stop();           // also the sounds of `playOnce`, which a pause leaves alone
  bool playing() const;  // its own sound
  float time() const;    // seconds into the sound
  void setTime(float seconds);

  // Besides its own sound, and over others like it.
  void playOnce(const SoundPtr& sound, float volume = 1, float pitch = 1,
                Mixer::Place place = Mixer::Place::middle);

  void fields(FieldVisitor& f) override;
  void fieldsChanged() override;
  void copied(const Component& original) override;
  void enabled() override;
  void disabled() override;

 private:
  struct Once {
    Mixer::VoicePtr voice;
    float volume;
  };
  void hold(float seconds);  // falls silent, and goes on from there when it is played again

  SoundPtr sound_;
  std::string loaded_;
  float volume_ = 1, length_ = 0;
  double start_ = 0;  // the real time at which the sound began, or would have begun without pauses
  float held_ = 0;    // the second of the sound at which it goes on when it is played again
  bool playing_ = false, looping_ = false;
  Mixer::VoicePtr voice_;
  std::vector<Once> once_;
};

}  // namespace engine
