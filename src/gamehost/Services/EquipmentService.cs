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
    public CommonRetCode LevelUpEquipment(string uuid, List<string>? gouliangs)
    {
        var fodder = Distinct(gouliangs).ConvertAll(id => Data.GetEquipmentByUuid(id));
        if (Data.GetEquipmentByUuid(uuid) is not { } target || fodder.Count == 0
            || fodder.Any(piece => piece is not { CanOperate: true } || piece == target))
            return CommonRetCode.Fail;
        var most = EquipmentHelper.GetEquipmentMaxLevel(target.Star);
        if (target.Level >= most)
            return CommonRetCode.Fail;
        var level = target.Level;
        var exp = EquipmentHelper.CalcEquipExp(fodder!) + target.Exp;
        var newEffects = EquipmentHelper.CalcLevelupResult(target, exp, most, ref level, out var rest, out var cost);
        if (!Data.TryPay(Purse.Money, cost))
            return CommonRetCode.Fail;
        (target.Level, target.Exp) = (level, level >= most ? 0 : rest);
        for (var i = 0; i < newEffects; i++)
            Pieces.AddEffect(target);
        foreach (var piece in fodder)
            Data.Equipments.Remove(piece!);
        Enhanced();
        return CommonRetCode.Success;
    }

    [KXSMethod]
    public CommonRetCode LevelUpSynchroOrb(string uuid, List<string>? gouliangs)
    {
        var fodder = Distinct(gouliangs).ConvertAll(id => Data.GetSynchroOrbsByUuid(id));
        if (Data.GetSynchroOrbsByUuid(uuid) is not { } target || fodder.Count == 0 || fodder.Any(orb => orb is null || orb == target || InUse(orb)))
            return CommonRetCode.Fail;
        var most = SynchroOrbHelper.GetSynchroOrbMaxLevel(target.Star);
        if (target.Level >= most)
            return CommonRetCode.Fail;
        var level = target.Level;
        var exp = SynchroOrbHelper.CalcEquipExp(fodder!) + target.Exp;
        SynchroOrbHelper.CalcLevelupResult(target, exp, most, ref level, out var rest, out var cost);
        if (!Data.TryPay(Purse.Money, cost))
            return CommonRetCode.Fail;
        (target.Level, target.Exp) = (level, level >= most ? 0 : rest);
        Pieces.FillAmplified(target);
        foreach (var orb in fodder)
            Data.SynchroOrbs.Remove(orb!);
        Enhanced();
        return CommonRetCode.Success;
    }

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

    private bool InUse(SynchroOrbInstance orb) =>
        orb.IsLocked != 0 || Data.HasSynchroOrbEquipped(orb) || Data.RankSynchroOrbs.Contains(orb.UUID!);

    private static List<string> Distinct(List<string>? ids) => [.. (ids ?? []).Distinct()];

    private void Enhanced()
    {
        Data.AddDailyFlag(DailyTaskNode.ENHANCE_EQUIP, 1);
        Count("enhance_equip");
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
