-- 每个新的脚本环境先读这一篇。

-- 一、脚本怎么起，怎么停。出了错也要报“完了”，不然有窗口会一直等
util = {}
function util.coroutine_call(f)
  return function(...)
    local ok, e = coroutine.resume(coroutine.create(f), ...)
    if not ok then error(e, 0) end
  end
end
local function run(f, fin, ...)
  local ok, e = pcall(f, ...)
  if not ok then LuaExecutor.ReportError(tostring(e)) end
  fin()
end
function combine(f, g) return function(...) run(f, g, ...) end end
function combine2(f, g, id) return function(...) run(f, function() g(id) end, ...) end end
function LuaExecFinished() LuaExecutor.LuaCoroutineFinish() end
function RogueLuaExecFinished(id) LuaExecutor.RoguelikeLuaCoroutineFinish(id) end
function start_event() util.coroutine_call(combine(on_trigger, LuaExecFinished))() end
function main_getLuaFiles() return {} end

-- 等一步做完再往下。op 的最后一个参数是回调；回调可能在 op 返回之前就来
function await(op, ...)
  local co, a, done, waiting, res = coroutine.running(), table.pack(...), false, false, {n = 0}
  a.n = a.n + 1
  a[a.n] = function(...)
    res, done = table.pack(...), true
    if waiting then waiting = false; local ok, e = coroutine.resume(co); if not ok then LuaExecutor.ReportError(tostring(e)) end end
  end
  op(table.unpack(a, 1, a.n))
  if not done then
    if not coroutine.isyieldable() then error("await：等待要写在 util.coroutine_call(function() … end) 里", 2) end
    waiting = true
    coroutine.yield()
  end
  return table.unpack(res, 1, res.n)
end

-- 二、讲故事用的
-- 侠客的名字在配置表里，这里是其他人的
local names = {
  xie_heng = "谢衡", lu_weng = "鲁翁", heifan = "黑幡", guling_po = "骨铃婆婆", qi_yuan = "祁原", duan_bei = "断碑客", chuan_jia = "船家",
}
local function name(who) return LuaBridge.GetHeroName(who) or names[who] end
local function line(who, text) return "<color=yellow>" .. (name(who) or who) .. "</color>\n" .. text end
local function face(who) return name(who) and who end

-- 一个人说几句，一句一框。没有画像的人，直接写名字
function say(who, ...) for _, t in ipairs {...} do await(LuaBridge.Talk, face(who), line(who, t)) end end
-- 旁白
function tell(...) for _, t in ipairs {...} do await(LuaBridge.ShowInfo, t) end end
-- 让人选；答案从一数起。who 为 nil 时是旁白在问
function ask(who, text, ...)
  return await(LuaBridge.Select, who and face(who), who and line(who, text) or text, {...}) + 1
end
-- 拉开一张背景演一段，演坏了也要把幕收上
function stage(bg, f)
  LuaBridge.AvgBg(bg, 0.9)
  local ok, e = pcall(f)
  LuaBridge.AvgBg("", 1)
  if not ok then error(e, 0) end
end
-- 记一件事；问一件事，答的是当时记下的话，没记过是 nil
function mark(key, value) await(LuaBridge.SetFlag, key, tostring(value or 1)) end
function marked(key) return runtime and LuaBridge.GetFlag(key) end
-- 地图上的进展，由主机记着
function road(name) return runtime.RpgData:GetDomainParas():GetString(name) end
-- 第一次来时做的事；做完了才记下，没看完就走的人下回还能看到
function once(key, f) if not marked(key) then f(); mark(key) end end

-- 三、行侠途中
-- 路上的小得失：气血按百分比
function hp(p)
  local rt = args.roguelikeRT
  RoguelikeLogicLua.RecoverHp(math.max(0, math.min(rt.MaxHealth * p // 100, rt.MaxHealth - rt.CurHealth)))
end
-- 刚上路，气血本来就满：这份精神是多出来的
function fresh(p)
  local n = args.roguelikeRT.MaxHealth * p // 100
  RoguelikeLogicLua.RecoverHp(n)
  tell("（精神正好，气血比平时还多出" .. n .. "点。）")
end
function money(n) RoguelikeLogicLua.AddMoney(n) end
-- 和把守一关的人打一场；赢了，总能捡到一件东西
function duel(field)
  if not await(RoguelikeLogicLua.RunBattle, "battle:" .. field .. ":5") then return end
  local t = RoguelikeLogicLua.GetRandomTreasure("")
  if not t then return end
  RoguelikeLogicLua.AddTreasures(t.key)
  tell("打完了，地上多出一件东西：" .. t.name .. "。\n" .. t.desc)
end
