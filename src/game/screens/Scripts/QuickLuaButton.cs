namespace QinglanValley;

/// <summary>Makes the button beside it run a script.</summary>
public sealed class QuickLuaButton : Component
{
    public string m_LuaPath = "";

    protected override void OnStart() => Get<Button>()?.BindButton(() => LuaExecutor.ExecuteLuaFileSimple(m_LuaPath));
}
