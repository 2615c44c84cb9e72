namespace KXFrameWork.Common;

/// <summary>Where developers keep what they try things out with.</summary>
public sealed class MWTestConfig : KXSingletonScriptable<MWTestConfig>
{
    public string m_GamePath = "";
    public string m_GendataToolPath = "";
}
