-- 头两关：新来的人在看牌，场上没人，就停下来提醒他一句
function start()
  local battle = args.battle
  if not LuaBridge then return end
  BattleLogic.AddTimerTrigger(battle, 8, util.coroutine_call(function()
    if BattleLogic.GetPlayerTeam(battle).FightingHeroCount > 0 then return end
    BattleLogic.Pause(battle)
    await(LuaBridge.Talk, "pei_jiujin",
      "<color=yellow>" .. LuaBridge.GetHeroName("pei_jiujin") .. "</color>\n人都还坐着呢。点左下角一张登场牌，再点场上，他就上场了。")
    BattleLogic.Resume(battle)
  end))
end
