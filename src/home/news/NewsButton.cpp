/*
 * Shows or hides itself and its dot by the current wiki configuration, on being enabled and again
 * when the news view closes, since the player may have read something there.
 */
#include "home/news/NewsButton.h"

#include "app/HomeEvents.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "home/news/NewsReadState.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/widgets/choices/AlertNumberController.h"

REFLECT(NewsButton, Component) {
    FIELDS(nofity);
}

void NewsButton::OnCreated() {
    HomeEvents::AddListener(HomeEventId::OnNewsViewClosed, this, [this] { Setup(); });
}

void NewsButton::OnEnabled() {
    Setup();
}

void NewsButton::Setup() {
    const WikiConfig& wiki = RemoteConfigRoot::Current().wiki;
    GetObject()->SetActive(!wiki.mainTabs.empty());
    nofity->SetDot(NewsReadState::HasUnread(wiki));
}
