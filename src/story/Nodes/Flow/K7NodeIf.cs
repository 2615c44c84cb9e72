namespace Scripts.GameMap.EventsGraph;

/// <summary>Goes on by what the story remembers: an expression about one of its parameters.</summary>
[OutPort("yes", "no")]
public sealed class K7NodeIf : K7BaseNode
{
    /// <summary>The level of the story that has the parameter.</summary>
    public RpgDomain m_ParaDomain;
    [NamedIn("Host/story.yaml", "Root/")] public string m_Field = "";

    /// <summary>A Lua expression. The parameter's name in it stands for its value: mood == 'calm'.</summary>
    public string m_Express = "";

    public override Task<Node?> Play()
    {
        if (Graph is not K7NodeGraph)
            throw new InvalidOperationException($"{nameof(K7NodeIf)}只能用在{nameof(K7NodeGraph)}中");
        var story = K7NodeGraph.Runtime?.RpgData ?? throw new InvalidOperationException("没有玩家的数据，无法判断" + m_Field);
        if (m_ParaDomain == RpgDomain.Event)
        {
            EngineConsole.Error("K7NodeIf不支持的类型");
            return Task.FromResult<Node?>(null);
        }
        var paras = story.GetDomainParas(m_ParaDomain) ?? throw new InvalidOperationException($"玩家不在任何{m_ParaDomain}中");
        return Task.FromResult(FirstNodeOfPort(LuaExecutor.DoString<bool>("return " + Express(paras.GetString(m_Field))) ? "yes" : "no"));
    }

    internal string Express(string value) => m_Field.Length == 0 ? m_Express : m_Express.Replace(m_Field, Literal(value), StringComparison.Ordinal);

    /// <summary>A Lua text that is exactly this value, whatever is in it.</summary>
    private static string Literal(string value)
    {
        var text = new System.Text.StringBuilder("\"");
        foreach (var letter in value)
        {
            if (letter is '"' or '\\')
                text.Append('\\').Append(letter);
            else if (char.IsControl(letter) && letter < 128)
                text.Append(CultureInfo.InvariantCulture, $"\\{(int)letter:D3}");
            else
                text.Append(letter);
        }
        return text.Append('"').ToString();
    }
}
