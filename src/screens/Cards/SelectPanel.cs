namespace QinglanValley;

/// <summary>Lets the player choose a hero, a piece of equipment or an orb.</summary>
public sealed class SelectPanel : UIWindow
{
    public void ShowSelection(IReadOnlyList<EquipmentInstance> pieces, Action<EquipmentInstance> chosen) { }

    public void ShowSelection(IReadOnlyList<HeroInstance> heroes, Action<HeroInstance> chosen) { }

    public void ShowSelection(IReadOnlyList<SynchroOrbInstance> orbs, Action<SynchroOrbInstance> chosen) { }
}
