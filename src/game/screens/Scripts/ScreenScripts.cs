using BVSimulator.Lua;
using RV58.GameDemo;
using RV58.Roguelike;
using Scripts.GUI.Logic;
using Scripts.GameMap.EventsGraph;

namespace QinglanValley;

/// <summary>Gives scripts the game's screens, its battles and the player's data.</summary>
public static class ScreenScripts
{
    /// <summary>Once, before the first script runs.</summary>
    public static void Bind()
    {
        ScriptBridges.Add(typeof(LuaBridge));
        ScriptBridges.Add(typeof(BattleLogic));
        ScriptBridges.Open(typeof(BattleLogic).Assembly, except: typeof(BattleTask));
        Solo<IBattleLuaRuntime>.Bind(static () => BattleLuaRuntime.Instance, typeof(BattleLuaRuntime));
        AVGBattleNode.Begin = BattleFactory.CreateAVGBattle;
        ScriptBridges.Add(typeof(RoguelikeLogicLua));
        // A journey is told by its scripts.
        ScriptBridges.Open(typeof(FakeRoguelikeRuntimeData), isTheirs: true);
        ScriptBridges.Open(typeof(FakeRoguelikeEventInstance), isTheirs: true);
        LuaExecutor.Runtime = static () => GameHostApiCtrl.Current?.Root;
        LuaExecutor.ScriptFinished += static () => SimpleDialogUI.JumpOverFlag = false;
        LuaExecutor.ScriptFailed += LuaBridge.GiveScreenBack;
        // What waits for an answer belongs to the player who leaves.
        GameEventManager.Instance.AddEventListener(ClientEventID.Logout, LuaExecutor.Reset);
    }
}

/// <summary>Makes the button beside it run a script.</summary>
public sealed class QuickLuaButton : Component
{
    public string m_LuaPath = "";

    protected override void OnStart() => Get<Button>()?.BindButton(() => LuaExecutor.ExecuteLuaFileSimple(m_LuaPath));
}
