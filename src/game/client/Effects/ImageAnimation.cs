namespace QinglanValley;

/// <summary>Shows pictures one after another: talking heads, blinking eyes.</summary>
public sealed class ImageAnimation : Component
{
    public Sprite[] sprites = [];

    /// <summary>Seconds for each picture.</summary>
    public float interval = 0.05f;

    /// <summary>How long the last picture stays between two rounds, at least and at most.</summary>
    public Vector2 loopIntervalRange;

    public bool loop;

    /// <summary>Each time it appears.</summary>
    public bool autoPlay = true;

    // What happens at the end, if it has one.

    public bool autoDestroy;
    public bool autoHide;
    public bool autoDestroySceneObject;

    private IReadOnlyList<DialogHeadAnimationConfig>? configList;
    private Image image = null!;
    private float timer, loopTimer, nextLoopTimeInterval;
    private int index;

    public bool isPlaying { get; private set; }

    public void SetConfig(DialogHeadAnimationConfig config)
    {
        configList = null;
        Take(config);
    }

    /// <summary>Each round takes one of these at random.</summary>
    public void SetConfigList(IReadOnlyList<DialogHeadAnimationConfig> configs)
    {
        configList = configs;
        Take(configs[Random.Shared.Next(configs.Count)]);
    }

    public void Play()
    {
        (isPlaying, timer, index) = (true, 0, 0);
        Show();
    }

    /// <summary>Begins anew with the next picture; the one that is seen stays until then.</summary>
    public void RePlay() => (isPlaying, timer, index, loopTimer) = (true, 0, 0, 0);

    public void Stop() => isPlaying = false;

    protected override void OnWake() => image = Get<Image>()!;

    protected override void OnEnabled()
    {
        if (autoPlay)
            Play();
    }

    protected override void OnUpdate()
    {
        if (!isPlaying || (timer += Time.Delta) < interval)
            return;
        timer -= interval;
        if (++index >= sprites.Length)
        {
            if (loop)
                EndRound();
            else
                End();
        }
        Show();
    }

    private void EndRound()
    {
        loopTimer += interval;
        if (loopTimer < nextLoopTimeInterval)
        {
            index = Math.Max(0, sprites.Length - 1);
            return;
        }
        loopTimer -= nextLoopTimeInterval;
        index = 0;
        if (configList is not null)
            SetConfigList(configList);
        else
            DrawPause();
    }

    private void End()
    {
        index = Math.Max(0, sprites.Length - 1);
        isPlaying = false;
        if (autoHide)
            Owner.Active = false;
        if (autoDestroySceneObject)
            Owner.Destroy();
        else if (autoDestroy)
            Owner.Remove(this);
    }

    private void Take(DialogHeadAnimationConfig config)
    {
        (sprites, interval, loop, loopIntervalRange) = ([.. config.Heads], config.Interval, config.Loop, config.LoopIntervalRange);
        DrawPause();
    }

    private void DrawPause() => nextLoopTimeInterval = EngineUtil.RandomRangeFloat(loopIntervalRange.x, loopIntervalRange.y);

    private void Show()
    {
        if (index < sprites.Length)
            image.Sprite = sprites[index];
    }
}
