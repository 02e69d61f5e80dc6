#include "ui/framework/BaseViewTransition.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/framework/BaseUIView.h"

REFLECT(BaseViewTransition, Component) {}

namespace {

/// Ends at once.
struct DummyTransition : ITransitionLogic {
    bool OnStart(BaseUIView&, const ITransitionData&) override { return true; }
};

/// Advances by the same step in each frame, whatever the frame's length. Filling a view may take a long
/// frame, which would otherwise skip most of the transition.
class SteppedTransition : public ITransitionLogic {
public:
    bool OnStart(BaseUIView& target, const ITransitionData& data) override {
        view = &target;
        const float duration = static_cast<const BaseTransitionData&>(data).Duration;
        constexpr float usualFrame = 1.0f / 60; // in seconds, like the others
        const float lastFrame = Clock::UnscaledDelta();
        const float frame = lastFrame > 0 ? lastFrame : usualFrame;
        step = duration > frame ? frame / duration : 1;
        Begin();
        return false; // not over yet
    }

    bool OnUpdate() override {
        done = std::min(done + step, 1.0f);
        if (done > 0.9999f) return true;
        Apply(done);
        return false;
    }

protected:
    virtual void Begin() { Apply(0); }
    virtual void Apply(float share) = 0;

    Ref<BaseUIView> view;
    float step = 1;

private:
    float done = 0;
};

/// Fades the view's CanvasGroup in, from its current alpha. A view without a group appears at once.
class TransitionFadeIn : public SteppedTransition {
public:
    ~TransitionFadeIn() override {
        if (group) group->SetAlpha(1);
    }

protected:
    void Begin() override {
        group = view->GetComponent<CanvasGroup>();
        from = group ? group->GetAlpha() : 1;
        if (from >= 1) step = 1;
    }
    void Apply(float share) override {
        if (group) group->SetAlpha(Lerp(from, 1, share));
    }

private:
    Ref<CanvasGroup> group;
    float from = 1;
};

class TransitionFadeOut : public SteppedTransition {
public:
    ~TransitionFadeOut() override { SceneObject::DestroyNow(group); }

protected:
    void Begin() override { group = view->GetObject()->AddComponent<CanvasGroup>(); }
    void Apply(float share) override {
        if (group) group->SetAlpha(1 - share);
    }

private:
    Ref<CanvasGroup> group;
};

class TransitionScale : public SteppedTransition {
public:
    TransitionScale(float from, float to)
        : from(from)
        , to(to) {}
    ~TransitionScale() override {
        if (view) view->GetTransform()->SetLocalScale({to, to});
    }

protected:
    void Apply(float share) override {
        const float scale = Lerp(from, to, share);
        view->GetTransform()->SetLocalScale({scale, scale});
    }

private:
    float from;
    float to;
};

ViewTransitionType CloseTypeOf(ViewTransitionType showType) {
    switch (showType) {
    case ViewTransitionType::FadeIn:
        return ViewTransitionType::FadeOut;
    case ViewTransitionType::ScaleIn:
        return ViewTransitionType::ScaleOut;
    default:
        return ViewTransitionType::Deactivate;
    }
}

} // namespace

std::unique_ptr<ITransitionLogic> BaseViewTransition::ProcceedTransition(const ITransitionData& data) {
    // Data of other types is for derived classes, which override this function.
    const auto* standardData = dynamic_cast<const BaseTransitionData*>(&data);
    if (!standardData) return nullptr;
    switch (standardData->TransitionType) {
    case ViewTransitionType::FadeIn:
        return std::make_unique<TransitionFadeIn>();
    case ViewTransitionType::FadeOut:
        return std::make_unique<TransitionFadeOut>();
    case ViewTransitionType::ScaleIn:
        return std::make_unique<TransitionScale>(0.1f, 1.0f);
    case ViewTransitionType::ScaleOut:
        return std::make_unique<TransitionScale>(1.0f, 0.0f);
    default:
        return std::make_unique<DummyTransition>(); // the view appears or disappears at once
    }
}

void BaseViewTransition::StartTransition(BaseUIView& target, const ViewTransition& transition,
                                         AfterViewTransitionBehaviour after) {
    view = &target;
    behaviour = after;
    if (after == AfterViewTransitionBehaviour::Show) defaultCloseType = CloseTypeOf(transition.type);
    const auto data = FindData(transition);
    logic = ProcceedTransition(*data);
    if (!logic) {
        Log::Error("{} doesn't support the transition data of {}", GetType().name,
                   target.GetObject()->GetPath());
        logic = std::make_unique<DummyTransition>();
    }
    const bool isOver = logic->OnStart(target, *data);
    if (isOver) Finish();
}

/// Returns the transition's custom data, or else the custom data with which the view was shown. If there is
/// neither, creates data from the transition's type.
std::shared_ptr<const ITransitionData> BaseViewTransition::FindData(const ViewTransition& transition) const {
    if (transition.data) return transition.data;
    if (const auto& shownWith = view->GetViewProperty().TransitionData) return shownWith;
    const bool closesByDefault =
        behaviour != AfterViewTransitionBehaviour::Show && transition.type == ViewTransitionType::None;
    return std::make_shared<BaseTransitionData>(closesByDefault ? defaultCloseType : transition.type);
}

void BaseViewTransition::Finish() {
    if (!logic) return;
    logic.reset();
    if (view) view->OnFinishedTransition(behaviour);
}

void BaseViewTransition::OnFrame() {
    if (!view) {
        SceneObject::DestroyNow(this);
    } else if (logic) {
        const bool isOver = logic->OnUpdate();
        if (isOver) Finish();
    }
}
