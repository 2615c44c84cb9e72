namespace GameHost.Services;

/// <summary>Equipment and orbs.</summary>
[KXService("GameHost")]
public sealed class EquipmentService : PlayerService
{
    private const int MostRankOrbs = 5;

    private static Pieces Pieces => new(Host.Random);

    [KXSMethod]
    public CommonRetCode EquipEquipment(string uuid, string roleKey)
    {
        if (Data.GetEquipmentByUuid(uuid) is not { Owner: null, Data: { } row } piece || Owned(roleKey) is not { } hero)
            return CommonRetCode.Fail;
        TakeOff(hero.GetEquipmentByType(row.Type));
        PutOn(hero, row.Type, piece);
        piece.Owner = hero;
        return CommonRetCode.Success;
    }

    [KXSMethod]
    public CommonRetCode UnEquipEquipment(string uuid, string roleKey)
    {
        if (Data.GetEquipmentByUuid(uuid) is not { } piece || piece.Owner is not { } hero || hero.Key != roleKey)
            return CommonRetCode.Fail;
        TakeOff(piece);
        return CommonRetCode.Success;
    }

    [KXSMethod]
    public CommonRetCode LockEquipment(string uuid, string roleKey, bool isLock)
    {
        if (Data.GetEquipmentByUuid(uuid) is not { } piece)
            return CommonRetCode.Fail;
        piece.IsLocked = isLock ? 1 : 0;
        return CommonRetCode.Success;
    }

    [KXSMethod]
    public CommonRetCode LockSynchroOrb(string uuid, bool isLock)
    {
        if (Data.GetSynchroOrbsByUuid(uuid) is not { } orb)
            return CommonRetCode.Fail;
        orb.IsLocked = isLock ? 1 : 0;
        return CommonRetCode.Success;
    }

    [KXSMethod]
    public CommonRetCode LevelUpEquipment(string uuid, List<string>? gouliangs) =>
        LevelUp(Data.Equipments, uuid, gouliangs, static piece => piece.CanOperate, static (piece, fours) =>
        {
            for (; fours > 0; fours--)
                Pieces.AddEffect(piece);
        });

    [KXSMethod]
    public CommonRetCode LevelUpSynchroOrb(string uuid, List<string>? gouliangs) =>
        LevelUp(Data.SynchroOrbs, uuid, gouliangs, Data.IsFree, static (orb, _) => Pieces.FillAmplified(orb));

    [KXSMethod]
    public CommonRetCode EquipSynchroOrb(string uuid, int index)
    {
        if (index is < 0 or >= Cards.Decks || Data.GetSynchroOrbsByUuid(uuid) is null)
            return CommonRetCode.Fail;
        Data.TeamEquippedOrbs[index.ToString(CultureInfo.InvariantCulture)] = uuid;
        return CommonRetCode.Success;
    }

    [KXSMethod]
    public CommonRetCode UnEquipSynchroOrb(string uuid, int index)
    {
        if (Data.GetEquippedSynchroOrbByTeamIndex(index)?.UUID != uuid)
            return CommonRetCode.Fail;
        Data.TeamEquippedOrbs.Remove(index.ToString(CultureInfo.InvariantCulture));
        return CommonRetCode.Success;
    }

    [KXSMethod]
    public CommonRetCode EquipRankSynchroOrb(string uuid)
    {
        if (Data.GetSynchroOrbsByUuid(uuid) is null || Data.RankSynchroOrbs.Contains(uuid) || Data.RankSynchroOrbs.Count >= MostRankOrbs)
            return CommonRetCode.Fail;
        Data.RankSynchroOrbs.Add(uuid);
        return CommonRetCode.Success;
    }

    [KXSMethod]
    public CommonRetCode UnEquipRankSynchroOrb(string uuid) =>
        Data.RankSynchroOrbs.Remove(uuid) ? CommonRetCode.Success : CommonRetCode.Fail;

    private HeroInstance? Owned(string key) => Data.GetHeroByKey(key) is { Level: > 0 } hero ? hero : null;

    /// <param name="gouliangs">What is used up.</param>
    /// <param name="grown">Gives the piece what it gets with every fourth level.</param>
    private CommonRetCode LevelUp<T>(SList<T> owned, string uuid, List<string>? gouliangs, Predicate<T> isFree, Action<T, int> grown) where T : class, IPiece
    {
        var ids = (gouliangs ?? []).ToHashSet();
        var materials = owned.Where(piece => ids.Contains(piece.UUID!)).ToList();
        if (owned.FirstOrDefault(piece => piece.UUID == uuid) is not { } target || PieceUpgrade.IsDone(target)
            || materials.Count == 0 || materials.Count < ids.Count || materials.Exists(piece => piece == target || !isFree(piece)))
            return CommonRetCode.Fail;
        var (level, exp, _, fours, cost) = PieceUpgrade.Of(target, materials);
        if (!Data.TryPay(Purse.Money, cost))
            return CommonRetCode.Fail;
        (target.Level, target.Exp) = (level, exp);
        grown(target, fours);
        materials.ForEach(piece => owned.Remove(piece));
        Data.AddDailyFlag(DailyTaskNode.ENHANCE_EQUIP, 1);
        Count("enhance_equip");
        return CommonRetCode.Success;
    }

    /// <summary>Takes a piece off, even one whose row is gone.</summary>
    private static void TakeOff(EquipmentInstance? piece)
    {
        if (piece?.Owner is not { } hero)
            return;
        foreach (var type in Enum.GetValues<EquipmentType>())
            if (hero.GetEquipmentByType(type) == piece)
                PutOn(hero, type, null);
        piece.Owner = null;
    }

    private static void PutOn(HeroInstance hero, EquipmentType type, EquipmentInstance? piece)
    {
        switch (type)
        {
            case EquipmentType.Weapon: hero.Weapon = piece; break;
            case EquipmentType.Armor: hero.Armor = piece; break;
            case EquipmentType.Accessory: hero.Accessory = piece; break;
        }
    }
}
