/*
 * Plays one piece of music at a time, plus short effects. PlayMusic and the battle loader both end
 * in Play, which keeps the clip in `music` so that it can be started later if the player has muted
 * music. What is heard is the product of the saved global volume and a local one. `currentBGMName`
 * holds the latest request and decides whether a finished load may still start. Effects stay
 * cached by name, whereas music is loaded anew for each request.
 */
#include "app/audio/AudioManager.h"

#include "app/Main.h"
#include "app/kit/Locator.h"
#include "config/AssetGroups.h"
#include "engine/animation/Tween.h"
#include "engine/assets/Assets.h"
#include "engine/audio/Music.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/data/Letters.h"
#include "engine/platform/Preferences.h"

REFLECT(AudioManager, Component) {}

static constexpr const char* GlobalMusicVolumeTag = "globalMusicPercent";
static constexpr const char* GlobalSfxVolumeTag = "globalSfxPercent";

static constexpr float sfxVolume = 0.8f;
static constexpr float blendTime = 0.6f; // seconds of crossfading when the music changes

// Converts percent to a factor, so 80 becomes 0.8. Nothing is clamped here.
static float Share(int percent) {
    return static_cast<float>(percent) / 100;
}

/// Null if there's no such sound.
static std::shared_ptr<AudioClip> LoadClip(const std::string& name) {
    auto content = Resources::Read("sounds/" + name + ".ogg");
    return content ? AudioClip::FromFile(name, std::move(*content)) : nullptr;
}

void AudioManager::InitManager() {
    // The fields' initial values, 50 and 100, are the fallbacks if nothing was saved. The music
    // volume isn't applied yet because Play does so before it starts a clip.
    globalMusicVolume = Preferences::GetInt(GlobalMusicVolumeTag, globalMusicVolume);
    globalSfxVolume = Preferences::GetInt(GlobalSfxVolumeTag, globalSfxVolume);
    effects.SetVolume(Share(globalSfxVolume));
}

void AudioManager::SetGlobalMusicVolume(int percent) {
    // The old value shows whether 0 was crossed: going from 50 to 30 only changes the loudness,
    // but from 0 to 30 also restarts the music. The new value must be stored first, since Play
    // returns early while it is 0.
    const int before = std::exchange(globalMusicVolume, percent);
    Preferences::SetInt(GlobalMusicVolumeTag, percent);
    ApplyMusicVolume();
    if (percent == 0) PauseMusic();
    if (percent > 0 && before == 0) UnPauseMusic();
}

void AudioManager::SetGlobalSfxVolume(int percent) {
    globalSfxVolume = percent;
    Preferences::SetInt(GlobalSfxVolumeTag, percent);
    effects.SetVolume(Share(percent));
}

void AudioManager::SetLocalVol(int percent) {
    localMusicVolume = percent;
    ApplyMusicVolume();
}

void AudioManager::ApplyMusicVolume() {
    // With 50 percent local and 50 percent global, the factor is 0.25.
    Music::SetVolume(Share(localMusicVolume) * Share(globalMusicVolume));
}

AudioManager::Effect& AudioManager::GetOrLoadEffect(const std::string& name) {
    // A failed load is remembered too, as an entry with a null clip, so a missing file is only
    // looked for once.
    const auto [found, isNew] = effectsByName.try_emplace(name);
    if (isNew) found->second.clip = LoadClip(name);
    return found->second;
}

void AudioManager::PrepareSfx(const std::string& name) {
    GetOrLoadEffect(name);
}

void AudioManager::PlaySfxSound(const std::string& name) {
    if (!IsSfxOn()) return;
    Effect& effect = GetOrLoadEffect(name);
    if (!effect.clip) return Main::LogWarning(LogChannel::Audio, "interfaceSounds {} not extis", name);
    // Play each sound only once per frame. Otherwise, four cards that move together would be four times as
    // loud as one.
    if (effect.lastFrame == Clock::Frame()) return;
    effect.lastFrame = Clock::Frame();
    PlayOnceShot(effect.clip);
}

void AudioManager::PlayBattleSfx(const std::string& name) {
    if (!name.empty()) PlaySfxSound(name);
}

void AudioManager::PlayOnceShot(std::shared_ptr<AudioClip> clip) {
    // Clips passed in directly aren't limited to one per frame; that check is in PlaySfxSound.
    if (IsSfxOn()) effects.Play(std::move(clip), sfxVolume);
}

void AudioManager::PlayMusic(const std::string& name) {
    // Set before loading, so that battle music which is still on its way finds another name and
    // isn't played over this.
    currentBGMName = name;
    if (auto clip = LoadClip(name)) {
        Play(std::move(clip));
    } else {
        Main::Log(LogChannel::Audio, "musicSounds {} not extis", name);
    }
}

void AudioManager::PlayBattleMusic(const std::string& name) {
    if (name == currentBGMName) return;
    currentBGMName = name;
    LoadBattleMusic(name);
}

// `name` is taken by value because the coroutine continues after the caller's string may be gone.
Task<> AudioManager::LoadBattleMusic(std::string name) {
    Assets* assets = Locator<Assets>::Instance();
    if (!assets) co_return;
    const Task<AssetBytes> loading =
        assets->Load(fmt::format("{}/{}", AssetGroups::Musics, Letters::Lower(name)));
    const AssetBytes content = co_await loading;
    // PlayBattleMusic has set currentBGMName to `name`. If it has changed since, other music was chosen while
    // this one was loading.
    if (currentBGMName == name) Play(AudioClip::FromFile(name, *content));
}

void AudioManager::Play(std::shared_ptr<AudioClip> clip) {
    // Stored even when muted, since UnPauseMusic needs the clip once the volume is raised.
    music = std::move(clip);
    if (globalMusicVolume == 0) return;
    ApplyMusicVolume();
    Music::Play(music, blendTime);
}

void AudioManager::FadeMusic(int from, int to) {
    // `from` and `to` go straight to the output: 100 to 0 fades from 1 to 0, without the local and
    // global factors.
    if (globalMusicVolume > 0) Tween::Value(this, Share(from), Share(to), 1, &Music::SetVolume);
}

void AudioManager::PauseMusic() {
    Music::Pause();
}

void AudioManager::UnPauseMusic() {
    if (music && !Music::IsPlaying()) Play(music);
}

void AudioManager::ReleaseMusic() {
    // With the name cleared, a battle track that is still loading is dropped when it arrives, and
    // the same track can be requested again.
    currentBGMName.clear();
    music = nullptr;
    Music::Stop();
    SetLocalVol(100);
}
