namespace ZiruZudidu;

/// <summary>The names that a film uses, for authors to choose from.</summary>
public sealed class StudioSceneKeyBindingAsset : KeyBindingAsset;
