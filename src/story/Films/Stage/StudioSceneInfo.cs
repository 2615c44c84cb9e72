namespace ZiruZudidu;

/// <summary>What an editor shows of a stage. Its keys are kept by <see cref="StudioSceneKeyBindingAsset"/> alone.</summary>
public sealed class StudioSceneInfo : KXSingleton<StudioSceneInfo>
{
    public string m_Name = "";
    public string m_Desc = "";

    public void LoadSceneInfo(StudioSceneKeyBindingAsset asset) { }
    public void AddBindingKey(string key) { }
    public void RemoveBindingKey(string key) { }
}
