-- The page of the strongest combos. The client runs this file again for each function whose name begins with "show".
-- Components that are created again replace the old ones.

local tokens = {"zlt", "vkx", "weth", "usdc", "vnt"}

-- Creates an empty component, aligned to one of the nine points of its parent.
local center, top, topRight, bottom, left, right = 0, 2, 3, 5, 7, 8
local function box(id, parent, width, height, anchor)
  orvoCreateComponent(id, parent, "", width, height)
  orvoGAlign(id, anchor)
end
local function text(id, parent, words, width, height, size, anchor)
  orvoCreateText(id, parent, "", words, width, height, size)
  orvoGAlign(id, anchor)
end
local function button(id, parent, style, size, words, anchor)
  orvoCreatePresetButton(id, parent, "", style, size, words)
  orvoGAlign(id, anchor)
end

local function short(address)
  if address == nil or #address < 12 then return "No wallet" end
  return address:sub(1, 6) .. "…" .. address:sub(-4)
end

local function card(id, parent, group, cardId)
  orvoCreateComponent(id, parent, group, 400, 144)
  orvoCreateRemoteImage(id .. "-art", id, "", "spritesheet://card-small/" .. cardId .. ".png", 190, 140)
  orvoGAlign(id .. "-art", left)
  text(id .. "-name", id, orvoGetCardName(cardId), 198, 60, "medium", right)
end

local function combo(row)
  local meta = orvoGetDuviMeta(row)
  local id = "combo-" .. row
  orvoCreateComponent(id, "id-body-bot-scroll-vt", "rows-group", 1640, 184)
  orvoCreateImage(id .. "-back", id, "", "news-pannel-1", 1640, 184)
  box(id .. "-in", id, 1590, 150, center)

  box(id .. "-rate", id .. "-in", 190, 150, left)
  text(id .. "-percent", id .. "-rate", string.format("%.1f%%", meta.winRates * 100), 190, 70, "extralarge", top)
  text(id .. "-won", id .. "-rate", "battles won", 190, 40, "medium", center)
  text(id .. "-rank", id .. "-rate", "Top " .. meta.maxRank, 190, 40, "medium", bottom)

  box(id .. "-rest", id .. "-in", 1380, 150, right)
  box(id .. "-mid", id .. "-rest", 1040, 150, left)
  orvoCreateHorizontalGroup(id .. "-cards", id .. "-mid", "", 14)
  for i, cardId in ipairs(meta.cards) do card(id .. "-card-" .. i, id .. "-mid", id .. "-cards", cardId) end
  orvoGAlign(id .. "-cards", left)

  box(id .. "-watch", id .. "-mid", 160, 140, right)
  for i, link in ipairs(meta.battles) do
    if i <= 2 then
      button("play-relay-row-" .. row .. "-no-" .. i .. "-" .. link, id .. "-watch", 2, 1, "Replay",
             #meta.battles == 1 and center or i == 1 and top or bottom)
    end
  end
  button("btn-card-find-similar-0-" .. row, id .. "-rest", 0, 0, "Find creatures", right)
end

local function wallet()
  box("wallet", "top", 1640, 76, bottom)
  orvoCreateHorizontalGroup("balances", "wallet", "", 12)
  for _, token in ipairs(tokens) do
    local id = "btn-balance-" .. token
    orvoCreateIconButton(id, "wallet", "balances", "check", 220, 72)
    box(id .. "-place", id, 72, 72, left)
    orvoCreateImage(id .. "-icon", id .. "-place", "", token, 48, 48)
    orvoGAlign(id .. "-icon", center)
    text("text-balance-" .. token, id, "…", 130, 60, "large", right)
  end
  orvoGAlign("balances", left)
  orvoCreateIconButton("btn-copy-address", "wallet", "", "check", 400, 72)
  orvoGAlign("btn-copy-address", right)
  text("address", "btn-copy-address", short(orvoGetIdentity()), 300, 60, "large", center)
end

function showExpand()
  orvoCreatePopup("page", 0, 0)
  box("body", "", 1804, 1064, center)
  orvoCreateImage("body-back", "body", "", "news-page", 1740, 1000)
  orvoGAlign("body-back", center)
  orvoCreateImage("title-back", "body", "", "action-big", 760, 96)
  orvoGAlign("title-back", top)
  box("title-in", "body", 700, 88, top)
  text("title", "title-in", "Today's strongest combos", 700, 80, "extralarge", center)
  orvoCreateIconButton("id-collapse", "body", "", "close-circle-med", 88, 88)
  orvoGAlign("id-collapse", topRight)
  box("inner", "body", 1640, 920, center)
  box("top", "inner", 1640, 120, top)
  wallet()

  orvoCreateVericalScrollView("id-body-bot-scroll-vt", "inner", 1640, 780)
  orvoGAlign("id-body-bot-scroll-vt", bottom)
  orvoCreateVerticalGroup("rows-group", "id-body-bot-scroll-vt", "", 12)
  for row = 0, orvoGetDuviMetaCount() - 1 do combo(row) end

  box("listing-vexo", "inner", 1640, 780, bottom)
  box("withdraw-token", "inner", 1640, 780, bottom)
  box("id-loading", "inner", 600, 100, center)
  orvoCreateImage("id-loading-back", "id-loading", "", "popup-1", 600, 100)
  text("id-loading-text", "id-loading", "Searching…", 560, 80, "extralarge", center)
  for _, id in ipairs {"listing-vexo", "withdraw-token", "id-loading"} do orvoSetVisible(id, false) end
end

local function offer(index)
  local vexo = orvoGetListingVexo(index)
  local id = "offer-" .. index
  orvoCreateComponent(id, "offers", "offers-row-" .. index // 5, 312, 420)
  orvoCreateImage(id .. "-back", id, "", "news-pannel-1", 312, 420)
  box(id .. "-in", id, 290, 396, center)
  orvoCreateRemoteImage(id .. "-face", id .. "-in", "",
                        "http://{host}/content/vexos/" .. vexo.vexoId .. "/vexo/vexo-half-baseline.png", 220, 220)
  orvoGAlign(id .. "-face", top)
  box(id .. "-price", id .. "-in", 290, 156, bottom)
  text(id .. "-eth", id .. "-price", string.format("%.4g WETH", vexo.ethPrice), 290, 44, "large", top)
  text(id .. "-usd", id .. "-price", string.format("$%.2f", vexo.usdPrice), 290, 30, "medium", center)
  button("buy-vexo-" .. index, id .. "-price", 0, 1, "locid.buy", bottom)
end

function showListingVexo()
  local count = orvoGetListingVexoCount()
  box("listing-in", "listing-vexo", 1640, 780, center)
  box("listing-head", "listing-in", 1640, 70, top)
  text("listing-count", "listing-head", count == 0 and "Nobody sells one now" or "For sale", 800, 64,
       "extralarge", center)
  button("id-close-listing-vexo", "listing-head", 2, 1, "Back", left)
  orvoCreateVericalScrollView("offers", "listing-in", 1640, 696)
  orvoGAlign("offers", bottom)
  orvoCreateVerticalGroup("offers-rows", "offers", "", 16)
  for row = 0, (count - 1) // 5 do orvoCreateHorizontalGroup("offers-row-" .. row, "offers", "offers-rows", 16) end
  for index = 0, count - 1 do offer(index) end
end

function showWithdrawToken()
  local token = initData.withdrawTokenName
  box("withdraw-in", "withdraw-token", 900, 640, center)
  orvoCreateImage("withdraw-back", "withdraw-in", "", "popup-1", 900, 640)
  box("withdraw-fields", "withdraw-in", 800, 560, center)
  text("withdraw-title", "withdraw-fields", token:upper(), 800, 70, "extralarge", top)
  box("withdraw-mid", "withdraw-fields", 800, 300, center)
  box("withdraw-amount", "withdraw-mid", 800, 140, top)
  text("withdraw-amount-text", "withdraw-amount", "How much?", 800, 40, "large", top)
  orvoCreateTextInput("input-amount-withdraw-token", "withdraw-amount", "", 800, 88, "large")
  orvoGAlign("input-amount-withdraw-token", bottom)
  box("withdraw-address", "withdraw-mid", 800, 140, bottom)
  text("withdraw-address-text", "withdraw-address", "To which wallet?", 800, 40, "large", top)
  orvoCreateTextInput("input-address-withdraw-token", "withdraw-address", "", 800, 88, "medium")
  orvoGAlign("input-address-withdraw-token", bottom)
  box("withdraw-buttons", "withdraw-fields", 640, 100, bottom)
  button("btn-cancel-withdraw-token", "withdraw-buttons", 2, 0, "Back", left)
  button("btn-ok-withdraw-token-" .. token, "withdraw-buttons", 0, 0, "Send", right)
  orvoSetVisible("id-body-bot-scroll-vt", false)
  orvoSetVisible("listing-vexo", false)
  orvoSetVisible("withdraw-token", true)
end

function showCollapse() end

function showWiki()
  showExpand()
end
