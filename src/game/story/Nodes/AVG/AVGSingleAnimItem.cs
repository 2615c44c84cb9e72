namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody comes before the background, or does something there, or goes. The story doesn't wait for him.</summary>
public sealed class AVGSingleAnimItem : BaseItem
{
    public AVGRoleSetting? RoleConfig;
    public bool HideModel;

    /// <summary>0 to 2, from left to right.</summary>
    public int ModelPos;

    /// <summary>The name of a clip, such as "talk".</summary>
    public string Posture = "";

    protected internal override Task DoExecute()
    {
        var role = RoleConfig ?? throw new InvalidOperationException("Nobody is named who could be seen");
        if (HideModel)
            AVGNovel.HideModel(role);
        else
            AVGNovel.ShowModel(role, ModelPos, Posture);
        return Task.CompletedTask;
    }

    public override bool ContainsKey(string key) => RoleConfig?.Name.Contains(key, StringComparison.Ordinal) == true;
    public override bool NullCheck() => RoleConfig is not null;
}
