/*
 * Holds an orb as saved fields for its kind, growth, main effect, lock and the cards it
 * strengthens. The static row is looked up by BeanID at each read, and the health bonus is worked
 * out from Level, so neither can go stale.
 */
namespace RV58.Server.Shared;

/// <summary>An orb that a deck can carry.</summary>
public sealed class SynchroOrbInstance(SPojoDomain domain) : SaveablePojo(domain), IPiece
{
    public string? UUID { get => Get(nameof(UUID), null); set => Save(nameof(UUID), value); }
    public string BeanID { get => Get(nameof(BeanID), ""); set => Save(nameof(BeanID), value); }
    public int Level { get => Get(nameof(Level), 1); set => Save(nameof(Level), value); }
    public int Exp { get => Get(nameof(Exp), 0); set => Save(nameof(Exp), value); }
    public int Star { get => Get(nameof(Star), 1); set => Save(nameof(Star), value); }

    /// <summary>Cards that it makes stronger, and by how many levels.</summary>
    public SaveableIntDictionary AmplifyCards { get => GetPojoAutoCreate<SaveableIntDictionary>(nameof(AmplifyCards)); set => SavePojo(nameof(AmplifyCards), value); }
    public Trigger? MainTrigger { get => GetPojo<Trigger>(nameof(MainTrigger)); set => SavePojo(nameof(MainTrigger), value); }
    public int IsLocked { get => Get(nameof(IsLocked), 0); set => Save(nameof(IsLocked), value); }

    [SPojoIgnore] public SynchroOrbBean? Data => SynchroOrbBean.Get(BeanID);
    /// <summary>
    /// Level 1 gives 100 and level 3 gives 300.
    /// </summary>
    [SPojoIgnore] public int PlayerHpAmplify => Level * 100;

    /// <summary>
    /// A card that is not in AmplifyCards counts as 0 levels, not as an error.
    /// </summary>
    public int GetAmplifyCardValue(string key) => AmplifyCards.ValueOr(key, 0);
}
