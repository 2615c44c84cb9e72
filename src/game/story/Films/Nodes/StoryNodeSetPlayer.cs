namespace ZiruZudidu;

/// <summary>From now on the player leads this role.</summary>
public sealed class StoryNodeSetPlayer : StorySimpleNode
{
    public StoryConfigOption role = new();

    protected internal override Task DoExecute(CancellationTokenSource cancelToken)
    {
        ZiruZudiduManager.Instance.SetPlayer(role.m_BindingKey);
        return Task.CompletedTask;
    }
}
