namespace Corvane.ResourceManager;

/// <summary>A mod that lies in folders of the program's own choice.</summary>
public sealed class ExternalModDef
{
    /// <summary>In lower case, however it is written.</summary>
    public string? ModName
    {
        get;
        set => field = value?.ToLowerInvariant();
    }

    /// <summary>Where it is authored; only for an editor.</summary>
    public string? SrcRoot
    {
        get
        {
            KXEngineEnv.ThrowInNotInEditor("ExternalModDef.SrcRoot");
            return field;
        }
        set
        {
            KXEngineEnv.ThrowInNotInEditor("ExternalModDef.SrcRoot");
            field = value;
        }
    }

    public string? DeployRoot { get; set; }
}
