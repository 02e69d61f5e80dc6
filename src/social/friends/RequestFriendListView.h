#pragma once

#include "engine/core/Task.h"
#include "social/friends/FriendListView.h"

class Button;

/// The friend requests that the player has received. They can be answered one by one, or all at once.
class RequestFriendListView : public FriendListView {
public:
    // Called by the layout
    void OnClickAcceptAll();
    void OnClickRejectAll();

protected:
    void Show() override;
    bool IsListed(const FriendEntry& entry) const override { return entry.IsReceivedRequest(); }
    const LocText::Text& GetTitle() const override;

private:
    friend Reflection;

    using CreateAnswer = ActionPtr(const std::string& player);
    /// Sends one answer after another and blocks the screen meanwhile. Continues after a failure, but stops
    /// if two responses in a row are lost.
    Task<> AnswerAll(std::string loadingTag, CreateAnswer* createAnswer);

    Ref<Button> buttonAcceptAll;
    Ref<Button> buttonRejectAll;
    bool isAnswering = false;
};
