namespace Engine;

/// <summary>Something made by authors and shared by everybody who uses it: a picture, a sound, a data record.</summary>
public abstract class Asset : EngineObject
{
    /// <summary>"Assets/BuildSource/Icons/gear.png"; empty for one made by code.</summary>
    [NotAuthored]
    public string Key { get; set; } = "";
}
