#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/ui/Padding.h"

#include <memory>
#include <optional>
#include <string>

class SceneObject;
struct Sprite;

// The parameters with which servers describe the elements of TemplateKit. A size of -1 isn't set. Pictures
// have the names of TemplateImages.

enum class TemplateAnchor { Center, TopLeft, TopMid, TopRight, BotLeft, BotMid, BotRight, LeftMid, RightMid };

/// How an element follows the position and size of another one.
enum class TemplateRelation {
    None, ///< removes all relations
    StretchWidth,
    StretchHeight,
    StretchBoth,
    StayCenter,
    StayMiddle,
    StayCenterMiddle, ///< centres the element in its parent, but only once
    TopLeft,
    TopMid,
    TopRight,
    BotLeft,
    BotMid,
    BotRight,
    LeftMid,
    RightMid
};

enum class TemplateAutoSize { None, Both, Height, Shrink };
enum class TemplateAlign { Left, Center, Right };
enum class TemplateVertAlign { Top, Middle, Bottom };
enum class TemplateFill { None, Scale, ScaleMatchHeight, ScaleMatchWidth, ScaleFree };

struct TextFormatParam {
    float fontSize = 24;
    std::string font = {}; ///< if empty, the client's own font in bold
    Color textColor{0, 0, 0, 1};
    TemplateAutoSize autoSize = TemplateAutoSize::None;
    TemplateAlign alignHZ = TemplateAlign::Left;
    TemplateVertAlign alignVT = TemplateVertAlign::Top;
    /// Whether markup such as "[i]" and "[color=#cbab79]" is applied.
    bool enableUbb = false;
};

struct TextParam {
    float width = -1;
    float height = -1;
    std::string content = {};
    TextFormatParam formatParam = {};
};

struct TextInputParam {
    float width = -1;
    float height = -1;
    std::string prompt = "[i][color=#cbab79]Enter Text[/color][/i]";
    TextFormatParam formatParam = {};
    bool isPassword = false;
};

struct ButtonParam {
    float width = -1;
    float height = -1;
    std::string deafultBgUrl = {};
    std::string selectedBgUrl = {}; ///< if empty, the default picture, darker
};

struct GraphParam {
    float width = -1;
    float height = -1;
    Color color{0, 0, 0, 1};
    float lineSize = 1;
    bool outlineOnly = false;
    float corner = 0;
};

struct LoaderParam {
    std::string url = {};
    Color color = {};
    std::shared_ptr<const Sprite> texture = nullptr; ///< used instead of `url`
    float width = -1;
    float height = -1;
    TemplateFill fillType = TemplateFill::None;
};

struct TickButtonParam {
    float width = -1;
    float height = -1;
    LoaderParam tickBgParam = {};
    LoaderParam tickIconParam = {};
    Vec2 tickIconPosOffset = {};
    std::optional<TextParam> tfParam = {};
    bool isIconLeftSide = true;
    TemplateAnchor textNIconGroupAnchor = TemplateAnchor::LeftMid;
};

struct SwitchButtonParam {
    float width = -1;
    float height = -1;
    std::string onBgUrlName = {};
    std::string offBgUrlName = {};
};

struct SlideSwitchParam {
    float width = -1;
    float height = -1;
    std::string bgUrlName = {};
    std::string slideUrlName = {};
    Vec2 sliderSizeOffset = {};
    Vec2 sliderPosOffset = {};
};

struct ComboBoxParam {
    float width = -1;
    float height = -1;
    std::string bgUrlName = {};
    TextParam tfParam = {};
    LoaderParam ldParam = {};
    int visibleItemCount = 10;
    int rowGap = 0;
    Callback<int, SceneObject&> itemRenderer = {};
    Padding margin = {};
    bool foldInvisibleItems = true;
    TemplateAlign alignHZ = TemplateAlign::Left;
    TemplateVertAlign alignVT = TemplateVertAlign::Top;
};

struct ProgressBarParam {
    float width = -1;
    float height = -1;
    int type = 0; ///< 0 is horizontal, any other number vertical
    LoaderParam bgParam = {};
    LoaderParam fillParam = {};
    std::optional<TextFormatParam> formatParam = {};
};
