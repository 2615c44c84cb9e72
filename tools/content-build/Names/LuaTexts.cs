using System.Text;
using System.Text.RegularExpressions;
using KeraLua;

namespace ContentBuild;

/// <summary>Lets Lua read scripts, and the texts that are Lua: what it can't read is an error here, not where a player comes there.</summary>
internal sealed partial class LuaTexts(ContentSource source, Problems problems)
{
    public void Check(IReadOnlyCollection<string> keys)
    {
        if (source.TextOf(NameRules.File) is not TextMap map)
            return;
        using var lua = new Lua(openLibs: false) { Encoding = Encoding.UTF8 };
        foreach (var (key, text) in Texts("lua"))
            Read(text.Value, text);
        // Names of the game stand in them, which it replaces.
        foreach (var (key, text) in Texts("lua conditions"))
            Read($"return {Foreign().Replace(text.Value, "x")}", text);

        IEnumerable<(string Key, TextScalar Text)> Texts(string kind) =>
            from place in (map.Find(kind) as TextList)?.Items.OfType<TextScalar>() ?? []
            let parts = place.Value.Split(' ')
            from key in keys
            where ContentSource.Fits(parts[0], key)
            from one in source.TextOf(key)?.Within() ?? []
            where one.Value is TextScalar && (parts.Length == 1 || ContentSource.IsAt(one.Path, parts[1]))
            select (key, (TextScalar)one.Value);

        void Read(string script, TextScalar text)
        {
            if (lua.LoadBuffer(Encoding.UTF8.GetBytes(script), "=", "t") != LuaStatus.OK)
            {
                var told = Told().Match(lua.ToString(-1, callMetamethod: false));
                // What is nested too deep for it has no line.
                var line = Math.Clamp(int.TryParse(told.Groups[1].ValueSpan, out var said) ? said : 1, 1, text.Value.Count(letter => letter == '\n') + 1);
                var start = text.Value.Split('\n').Take(line - 1).Sum(one => one.Length + 1);
                problems.Add(text.At(start), $"Lua can't read this: {told.Groups[2].Value}");
            }
            lua.SetTop(0);
        }
    }

    [GeneratedRegex(@"[^\x00-\x7F]+")]
    private static partial Regex Foreign();

    [GeneratedRegex(@"^(?::(\d+): )?(.*)$", RegexOptions.Singleline)]
    private static partial Regex Told();
}
