#pragma once

#include "app/kit/SingletonComponent.h"

#include <map>
#include <vector>

class BaseUIView;
class GameKeyObserver;
enum class Key : std::uint8_t;

/// The keys with a meaning in the game.
enum class GameKeyType { Back, Confirm, Left, Right, Up, Down, Home, Refresh };
/// Whether a key counts while it is held, or when it comes up.
enum class GameKeyPosition { Down, Up };

/// Lets players at a desk press buttons by key: the one of the view in front that has last asked for the key
/// with a GameKeyObserver, where a finger could press it, too. A key that a field or a selected button has
/// used presses nothing, and neither does one that went down in another view.
class GameKeyController : public SingletonComponent<GameKeyController> {
public:
    void Register(GameKeyObserver& observer);
    void Deregister(GameKeyObserver& observer);

    /// Whether a button of the view answers the key, which is then its own.
    bool HasObserver(const BaseUIView& view, GameKeyType type) const;

protected:
    void OnFrame() override;

private:
    using Observers = std::vector<Ref<GameKeyObserver>>;

    void Dispatch(GameKeyPosition position);
    bool WasPressedInFront(Key key) const;
    void OnKeyListener(GameKeyType type, GameKeyPosition position);
    GameKeyObserver* FindObserver(const BaseUIView& view, GameKeyType type) const;

    /// By the view, in the order of their registration.
    std::map<const BaseUIView*, Observers> observers;
    std::map<Key, Ref<BaseUIView>> pressedIn;
    /// Seconds until keys count again, since one has pressed a button.
    double timer = 0;
};
