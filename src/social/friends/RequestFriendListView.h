#pragma once

#include "engine/core/Task.h"
#include "social/friends/FriendListView.h"

class Button;

/// Those who would like to be the player's friends. He answers one, or all at once.
class RequestFriendListView : public FriendListView {
public:
    // For the layout's buttons.
    void OnClickAcceptAll();
    void OnClickRejectAll();

protected:
    void Show() override;
    bool IsListed(const FriendEntry& entry) const override { return entry.IsRequest(); }
    const LocText::Text& GetTitle() const override;

private:
    friend Reflection;

    using CreateAnswer = ActionPtr(const std::string& player);
    /// One after another, while the screen waits. Those that fail don't keep the others from their answer.
    Task<> AnswerAll(std::string loadingTag, CreateAnswer* createAnswer);

    Ref<Button> buttonAcceptAll;
    Ref<Button> buttonRejectAll;
    bool isAnswering = false;
};
