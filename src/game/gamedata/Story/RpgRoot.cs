namespace RV58.Server.Shared.RpgSystem;

/// <summary>All that a player has seen of the story.</summary>
public sealed class RpgRoot : BaseRpgSaveablePojo<GameData, RpgStory>
{
    [SPojoIgnore] public RpgStory? CurrentStory => CurrentChild;
    [SPojoIgnore] public RpgChapter? CurrentChapter => CurrentStory?.CurrentChapter;
    [SPojoIgnore] public RpgScene? CurrentScene => CurrentChapter?.CurrentScene;

    /// <summary>Null when the player isn't in such a place.</summary>
    public RpgDomainParas? GetDomainParas(RpgDomain domain) => domain switch
    {
        RpgDomain.Scene => CurrentScene?.GetDomainParas(),
        RpgDomain.Chapter => CurrentChapter?.GetDomainParas(),
        RpgDomain.Story => CurrentStory?.GetDomainParas(),
        RpgDomain.Root => GetDomainParas(),
        RpgDomain.Event => throw new InvalidOperationException("Event暂不支持直接在此调用"),
        _ => null,
    };
}
