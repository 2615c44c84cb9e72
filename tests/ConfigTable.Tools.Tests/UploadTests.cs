/*
 * Checks that Excel2GameHelper sends a running game its config XML and Lua scripts, and which of
 * them it sends on a repeated or forced update. The test class plays the game itself: the helper
 * reaches it through Call, which records each call and answers from two stored times. An upload
 * moves its time forward, so the next update sees what the last one left. The tests then read the
 * recorded calls by position.
 */
using KXFrameWork.ConfigTable;
using KXFrameWork.Scut.RPC;
using MLib.Files;

namespace ConfigTable.Tools.Tests;

public sealed class UploadTests : IDisposable, IRunningGame
{
    private readonly DesignFolder folder = new();
    private readonly List<(string Method, object?[] Args)> calls = [];
    private long xmlTime;
    private long luaTime;

    public void Dispose() => folder.Dispose();

    public T Call<T>(string methodName, params object?[] args)
    {
        calls.Add((methodName, args));
        // The two time queries return a boxed long and the uploads a string. The cast below
        // therefore throws if the helper asks for a type that does not fit the method name.
        object result = methodName switch
        {
            "GetXMLLastUpdate" => new Boxed<long>(xmlTime),
            "GetLUALastUpdate" => new Boxed<long>(luaTime),
            "UploadXMLAndUpdateConfigTableV1" => Keep(ref xmlTime),
            "UploadLUAMainThread" => Keep(ref luaTime),
            _ => "unknown " + methodName,
        };
        return (T)result;

        string Keep(ref long time)
        {
            // Either upload carries its time as the second argument. Keeping it makes the next
            // time query return it.
            time = (long)args[1]!;
            return "success";
        }
    }

    [Fact]
    public void A_running_game_gets_what_changed_since_the_last_time()
    {
        Xls2XMLG.Link();
        folder.Workbook("a.xlsx", ("a", [["v"], ["1"]]));
        folder.RegFile("a.xml", """<bean name="a" from="a.xlsx"><variable name="v" fromCol="v"/></bean>""");
        folder.Root.Sub("data/lua/ui/main.lua").WriteAllText("print(1)");
        var helper = new Excel2GameHelper(folder.Root, this);
        string Update(bool force = false)
        {
            calls.Clear();
            return helper.Update(mainThread: false, force, createCEValue: false, keepLuaInManualHotpatch: true, luaOnly: false);
        }

        Assert.Equal("success\r\nsuccess", Update());
        Assert.Contains("v=\"1\"", ((Dictionary<string, string>)calls[1].Args[0]!)["a.xml"]);
        Assert.Equal("/lua/ui/main.lua", Assert.Single(Scripts()).Key);

        // With nothing changed, the XML upload still happens but with an empty dictionary, and no
        // script is sent, hence a single "success". A forced update skips both time queries, so
        // just the two uploads are recorded.
        Assert.Equal("success", Update());
        Assert.Empty((Dictionary<string, string>)calls[1].Args[0]!);
        Assert.Equal("success\r\nsuccess", Update(force: true));
        Assert.Equal("UploadXMLAndUpdateConfigTableV1 UploadLUAMainThread", string.Join(' ', calls.Select(static call => call.Method)));
    }

    [Fact]
    public void Scripts_have_the_same_names_wherever_their_project_lies()
    {
        var project = folder.Root.Sub("lua/game");
        // "lua" occurs three times in this path. The expected key starts at the one under data, so
        // neither the first nor the last match will do.
        project.Sub("data/lua/ui/lua/main.lua").WriteAllText("print(1)");
        Assert.Equal("success", new Excel2GameHelper(project, this).UpdateLuaOnly(mainThread: true, force: true, keepLuaInManualHotpatch: true));
        Assert.Equal("/lua/ui/lua/main.lua", Assert.Single(Scripts()).Key);
    }

    /// <summary>
    /// Works only while the last recorded call is a script upload, as the cast to bytes fails on
    /// the XML dictionary.
    /// </summary>
    private Dictionary<string, byte[]> Scripts() =>
        KXProtoBuf.DirectProtoBufTools.Deserialize<Dictionary<string, byte[]>>(KXPackToolEx.AutoDeFile((byte[])calls[^1].Args[0]!)!)!;
}
