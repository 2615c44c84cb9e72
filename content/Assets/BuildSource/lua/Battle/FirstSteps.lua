-- 头两关：新来的人在看牌，场上没人，就停下来提醒他一句
function start()
  local battle = args.battle
  if not LuaBridge then return end
  BattleLogic.AddConditionTrigger(battle, "[%battle_time%][>]8&[%battle_time%][<]10&[%fighting_friend_count%][=]0", util.coroutine_call(function()
    BattleLogic.Pause(battle)
    local ok, e = pcall(await, LuaBridge.Talk, "pei_jiujin",
      "<color=yellow>裴九斤</color>\n人都还坐着呢。点左下角一张登场牌，再点场上，他就上场了。")
    BattleLogic.Resume(battle)
    if not ok then error(e, 0) end
  end))
end
