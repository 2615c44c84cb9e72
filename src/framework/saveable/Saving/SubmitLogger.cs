using System.Collections;

namespace KXFrameWork.SPojo;

/// <summary>
/// Shows for developers what a domain submits: each record below the objects that lead to it. A domain that isn't told otherwise does
/// as <see cref="Saveable.DebugFacade.EnableSubmitLog"/> says.
/// </summary>
public sealed class SubmitLogger
{
    private readonly List<(string Name, bool Written)> path = [];
    private List<string> lines = [];
    private bool? disabled;

    public bool Disabled
    {
        get => disabled ?? Data2String is null;
        set => disabled = value;
    }

    /// <summary>Turns a record into a line.</summary>
    public Func<IDictionary, string>? Data2String
    {
        get => field ?? Saveable.DebugFacade.Data2String;
        set;
    }

    /// <summary>What follows lies below this name.</summary>
    public void In(string sn)
    {
        if (!Disabled)
            path.Add((sn, false));
    }

    public void Out()
    {
        if (!Disabled)
            path.RemoveAt(path.Count - 1);
    }

    public void Submit(IDictionary data)
    {
        if (Disabled)
            return;
        for (var i = 0; i < path.Count; i++)
            if (!path[i].Written)
            {
                lines.Add(new string('\t', i) + path[i].Name);
                path[i] = path[i] with { Written = true };
            }
        lines.Add(new string('\t', path.Count) + Data2String?.Invoke(data));
    }

    public void Reset()
    {
        path.Clear();
        lines = [];
    }

    /// <summary>The lines so far; then it begins anew.</summary>
    public List<string> ResetLog()
    {
        var written = lines;
        lines = [];
        return written;
    }
}

public static class TestFacade
{
    /// <summary>Nobody hears of what the shared domain submits.</summary>
    public static void Dummy() => SPojoDomain.Shared.SubmitLogger.Disabled = true;
}
