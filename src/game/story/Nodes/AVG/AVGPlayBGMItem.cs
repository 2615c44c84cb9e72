/*
 * Supplies the base class with its clip and a half-second fade.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class AVGPlayBGMItem : AVGSoundItem
{
    public AudioClip? BGM;

    private protected override AudioClip? Sound => BGM;
    private protected override float FadeSeconds => 0.5f;
}
