namespace Corvane.ResourceManager;

/// <summary>A mod stands before one that it needs.</summary>
public sealed class ModOrderException(string modBase, string modSub) : Exception($"[{modSub}]不应该[{modBase}]前面加载")
{
    public string ModBase => modBase;
    public string ModSub => modSub;
}
