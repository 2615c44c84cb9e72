namespace KXFrameWork.Common;

public static class MLibBasicSupportEngineConfig
{
    /// <summary>Colour tags in the engine's lines outside authoring tools too.</summary>
    public static bool ForceRichText { get; set; }
}
