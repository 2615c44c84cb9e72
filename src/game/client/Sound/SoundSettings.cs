namespace QinglanValley;

/// <summary>How loud the player wants things to be.</summary>
public static class SoundSettings
{
    /// <summary>The volume for "MusicVolume", "EffectVolume" or "VoiceVolume", 0 to 1. The lower of it and the total volume counts.</summary>
    public static float VolumeOf(this Preferences preferences, string key) =>
        Math.Min(preferences.GetInt("TotalVolume", 50), preferences.GetInt(key, 50)) * 0.01f;
}
