using System.Globalization;
using K7.BattleSystem;

namespace K7.BattleGUI;

// Whom the view stands for, and how it follows him.
public sealed partial class BattleRoleView
{
    private const string ItemMark = "BF_";

    private bool _isDead;
    private (int Hp, int Shield, int MaxHp) shownLife = (-1, -1, -1);
    private Tween? _rotTween;
    private (Vector3 Place, Quaternion Turn) heading;

    // The way to his place: since when, how long, from where, and how far he is.
    private float walked, walk;
    private Vector3 start, ground;

    /// <summary>As the battle told it last. The screen changes it in place.</summary>
    [NotAuthored] public RoleInfo? RoleInfo { get; private set; }
    [NotAuthored] public RoleAsset? RoleAsset { get; private set; }

    /// <summary>Set for things on the field, which are no fighters.</summary>
    [NotAuthored] public FieldItemAsset? FieldItemAsset { get; private set; }
    [NotAuthored] public int Uid { get; private set; }
    [NotAuthored] public string RoleKey { get; private set; } = "";

    /// <summary>How far he steps aside for others.</summary>
    internal Vector3 Aside;

    /// <summary>Of his figure; most have about 1.</summary>
    internal float Breadth { get; private set; } = 1;

    /// <summary>Where he is seen.</summary>
    internal Vector3 Stand => ground + Aside;

    /// <summary>To where the battle says that he is: he glides there.</summary>
    internal Vector3 WayLeft => RoleInfo is { } role && !_isDead ? role.PositionVec3 - ground : default;

    /// <summary>Stands for this role from now on.</summary>
    public void Bind(RoleInfo roleInfo)
    {
        if (!Know(roleInfo.Key!))
            return;
        Transform.Position = roleInfo.PositionVec3;
        Transform.Rotation = roleInfo.Rotation;
        Name = RoleAsset?.Key ?? ItemMark + FieldItemAsset!.Key;
        (RoleInfo, Uid, _isDead) = (roleInfo, roleInfo.Id, roleInfo.State == BattleRoleState.IsDead);
        ground = Transform.Position;
        heading = (ground, roleInfo.Rotation);
        m_RoleModel.Active = true;
        RefreshModel();
    }

    /// <summary>Whoever has become somebody else, as a boss in his second form, gets another figure and another name.</summary>
    public void SyncFromRoleInfo(RoleInfo roleInfo)
    {
        RoleInfo = roleInfo;
        if (roleInfo.Key == RoleKey || !Know(roleInfo.Key!))
            return;
        RefreshModel();
        TellWhoHeIs();
    }

    /// <summary>A part of the model whose name contains this.</summary>
    public SceneObject? FindPart(string name) => m_RoleModel.AllBelow<Transform>(includeInactive: true)
        .Select(part => part.Owner).FirstOrDefault(part => part.Name.Contains(name, StringComparison.Ordinal));

    public void HideModel() => m_RoleModel.Active = false;

    protected override void OnStart() => m_RoleModel.Active = true;

    protected override void OnUpdate()
    {
        Follow();
        Fade();
    }

    private bool Know(string key)
    {
        RoleKey = key;
        var isItem = key.StartsWith(ItemMark, StringComparison.Ordinal);
        RoleAsset = isItem ? null : BattleAssetLoader.Get<RoleAsset>(key);
        FieldItemAsset = isItem ? BattleAssetLoader.Get<FieldItemAsset>(key[ItemMark.Length..]) : null;
        if (RoleAsset is null && FieldItemAsset is null)
        {
            Mini.Error(isItem ? "战场道具" + key + "不存在！" : "角色" + key + "不存在！");
            return false;
        }
        return true;
    }

    private void RefreshModel()
    {
        if (RoleInfo is null || BattleAssetLoader.Get<RoleModelAsset>(RoleAsset?.Model ?? FieldItemAsset?.Model) is not { } model
            || World.Assets.Get<SceneObject>(model.Prefab) is not { } template)
            return;
        ShowModel(template, model.Controller.Length > 0 ? World.Assets.Get<AnimationController>(model.Controller) : null);
        SetTeamSide(RoleInfo.Tid == (BattleView.I?.ControlTeamId ?? 0));
        if (_isDead)
            Fall(true);
    }

    /// <summary>Glides to where the battle says that he is, in real time: also while the battle is sped up.</summary>
    private void Follow()
    {
        if (RoleInfo is not { } role || _isDead)
            return;
        var place = role.PositionVec3;
        if (place != heading.Place)
        {
            heading.Place = place;
            var distance = Vector3.Distance(place, ground);
            (start, walked, walk) = (ground, 0, distance < 0.1f && role.MoveSpeed > 0 ? distance / role.MoveSpeed * 2 : 0.15f);
        }
        walked += Time.UnscaledDelta;
        ground = walked < walk ? Vector3.Lerp(start, place, Ease.Out.At(walked / walk)) : place;
        Transform.Position = Stand;
        if (role.Rotation != heading.Turn)
        {
            heading.Turn = role.Rotation;
            _rotTween?.Stop();
            _rotTween = Transform.RotateTo(role.Rotation, 0.2f).Unscaled();
        }
    }

    private void TellWhoHeIs()
    {
        if (m_RoleStatBar.Alive() is not { } bar || RoleInfo is not { } role)
            return;
        bar.SetName(RoleAsset?.Name ?? "");
        bar.SetLevel(role.Level.ToString(CultureInfo.InvariantCulture));
        bar.SetTeamSide(role.Tid == (BattleView.I?.ControlTeamId ?? 0));
        shownLife = default;
        ShowLife();
    }

    private void ShowLife()
    {
        if (RoleInfo is not { } role || m_RoleStatBar.Alive() is not { } bar || shownLife == (role.Hp, role.Shield, role.MaxHp))
            return;
        shownLife = (role.Hp, role.Shield, role.MaxHp);
        bar.SetHpVal(role.Hp, role.Shield, role.MaxHp);
        if (_isDead && role.MaxHp > 0)
            bar.SetReviveVal(role.Hp / (float)role.MaxHp / BattleSettings.MinHpNeedForRoleRevive);
    }
}
