namespace Engine;

/// <summary>Something made by authors and shared by everybody who uses it: a picture, a sound, a data record.</summary>
public abstract class Asset : EngineObject
{
    /// <summary>"Assets/BuildSource/Icons/gear.png"; empty for one made by code.</summary>
    [NotAuthored]
    public string Key { get; set; } = "";

    /// <summary>Nobody may use it from now on. Its memory is free once nobody refers to it either.</summary>
    public void Destroy() => Destroyed = true;
}
