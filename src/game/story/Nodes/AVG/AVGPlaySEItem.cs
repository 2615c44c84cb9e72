/*
 * Supplies the base class with its clip and a zero fade.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class AVGPlaySEItem : AVGSoundItem
{
    public AudioClip? SE;

    private protected override AudioClip? Sound => SE;
    private protected override float FadeSeconds => 0;
}
