namespace ZiruZudidu;

/// <summary>Brings a cast onto the stage, in place of the one before. They wait out of sight.</summary>
public sealed class StoryNodeLoadConfig : StorySimpleNode
{
    public StoryConfig m_StoryConfig = new();

    protected internal override Task DoExecute(CancellationTokenSource cancelToken)
    {
        ZiruZudiduManager.Instance.LoadStoryConfig(m_StoryConfig);
        return Task.CompletedTask;
    }
}
