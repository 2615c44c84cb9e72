namespace QinglanValley.Tests.Mods;

public class ModNoteTests
{
    [Fact]
    public void What_is_left_out_of_a_mods_files_gets_into_the_log()
    {
        const string Left = "Assets/ZelUser.Mod/qinglan#lantern_feast#1.0/ABS/gate.prefab: Form has no method Open that this event could call";
        var lines = new List<string>();
        void Listen(LineKind kind, string text, string? stack) => lines.Add(text);
        EngineConsole.Written += ModsAtWork.Note;
        EngineConsole.Written += Listen;
        try
        {
            EngineConsole.Warn(Left);
            EngineConsole.Warn("Assets/BuildSource/gate.prefab: the game's own");
        }
        finally
        {
            EngineConsole.Written -= ModsAtWork.Note;
            EngineConsole.Written -= Listen;
        }
        Assert.Single(lines, static line => line.Contains("MOD文件：" + Left));
        Assert.DoesNotContain(lines, static line => line.Contains("MOD文件：Assets/BuildSource"));
    }
}
