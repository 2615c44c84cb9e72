namespace Corvane.ResourceManager;

/// <summary>A line in a mod's list of replaced assets that can't be understood.</summary>
public sealed class OverrideFormatException(string modName, string @short, string baseShort, string reason)
    : Exception($"Mod[{modName}]的Override定义错误：[{@short}]>[{baseShort}] [{reason}]")
{
    public string ModName => modName;
    public string Short => @short;
    public string BaseShort => baseShort;
    public string Reason => reason;
}
