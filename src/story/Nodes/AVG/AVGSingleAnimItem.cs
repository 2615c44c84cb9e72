namespace Scripts.GameMap.EventsGraph;

/// <summary>Who is seen before the background, where, and in which posture. It is kept with the story; nobody has models for it.</summary>
public sealed class AVGSingleAnimItem : BaseItem
{
    public AVGRoleSetting? RoleConfig;
    public bool HideModel;

    /// <summary>0 to 2.</summary>
    public int ModelPos;
    public string Posture = "";

    protected internal override Task DoExecute() => Task.CompletedTask;
    public override bool ContainsKey(string key) => RoleConfig?.Name.Contains(key, StringComparison.Ordinal) == true;
    public override bool NullCheck() => RoleConfig is not null;
}
