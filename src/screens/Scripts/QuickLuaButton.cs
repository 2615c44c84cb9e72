namespace QinglanValley;

/// <summary>Lets the button on the same object run a script.</summary>
public sealed class QuickLuaButton : Component
{
    /// <summary>Below the scripts' folder, without its extension.</summary>
    [Authored(Main = true)] public string m_LuaPath = "";

    protected override void OnStart() => Get<Button>()!.BindButton(() => LuaExecutor.ExecuteLuaFileSimple(m_LuaPath));
}
