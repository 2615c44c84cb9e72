using System.Runtime.CompilerServices;
using QinglanValley;

namespace K7.BattleGUI;

/// <summary>How the battle is heard.</summary>
public static class BattleSounds
{
    /// <summary>Sounds of fighters begin with silence of this length.</summary>
    private const float Lead = 0.2f;

    /// <summary>Copies of a sound that begin together would only be too loud: one is heard.</summary>
    private const double Together = 0.05;

    private static readonly ConditionalWeakTable<AudioClip, StrongBox<double>> begun = [];

    /// <summary>Plays a fighter's sound where he stands.</summary>
    public static void PlaySound(this BattleRoleView view, AudioClip? clip) => Play(view.m_AudioSource, clip, Lead);

    /// <summary>Plays a sound of something on the screen.</summary>
    public static void PlaySound(this Component thing, AudioClip? clip) => Play(thing.Owner.GetOrAdd<AudioSource>(), clip, 0);

    private static void Play(AudioSource source, AudioClip? clip, float from)
    {
        if (clip is null)
            return;
        var before = begun.GetValue(clip, static _ => new(double.NegativeInfinity));
        var now = source.World.Time.UnscaledNow;
        if (now - before.Value is >= 0 and < Together)
            return;
        before.Value = now;
        source.Volume = source.World.Preferences.VolumeOf("EffectVolume");
        source.PlayOnce(clip, from);
    }
}
