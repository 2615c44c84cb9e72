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

/// <summary>Shows the pictures of an animation in their own size, with their pivots in one place.</summary>
public sealed class WidgetAnimation : Component
{
    /// <summary>What the animation shows now.</summary>
    public Sprite? Sprite { get; set; }

    public float xoffset, yoffset;

    /// <summary>Turns what this lies in towards the side that <see cref="flipX"/> says.</summary>
    public bool enableFlipX;

    public bool flipX;

    public void Refresh() => SetSprite(Sprite);

    public void SetSprite(Sprite? sprite)
    {
        if (Get<Image>() is not { } image)
            return;
        image.Enabled = sprite is not null;
        if (sprite is null)
            return;
        image.Sprite = sprite;
        Rect.Size = sprite.Size;
        Rect.LocalPosition = new(sprite.Size.x * (0.5f - sprite.Pivot.x) + xoffset, sprite.Size.y * (0.5f - sprite.Pivot.y) + yoffset, 0);
        if (enableFlipX && Transform.Parent is { } parent)
            parent.LocalEuler = new(0, flipX ? 180 : 0, 0);
    }

    public void SetColor(float r, float g, float b, float a)
    {
        if (Get<Image>() is { } image)
            image.Color = new(r, g, b, a);
    }

    public Color getColor() => Get<Image>()?.Color ?? Color.White;
}

/// <summary>A small animation that runs in step with all others of its kind.</summary>
public sealed class CostItemWidget : Component
{
    private const int FramesPerSecond = 8;

    [Authored] private List<Sprite> _frames = [];

    private Image _image = null!;

    protected override void OnStart() => _image = Get<Image>()!;

    protected override void OnUpdate()
    {
        if (_frames.Count > 0 && _frames[(int)(Time.Now * FramesPerSecond) % _frames.Count] is { } frame)
            _image.Sprite = frame;
    }
}

/// <summary>How a head moves while somebody speaks: pictures, and how long the last one stays.</summary>
public sealed class DialogHeadAnimationConfig
{
    public string Name = "";
    public List<Sprite> Heads = [];

    /// <summary>Seconds for each picture.</summary>
    public float Interval = 0.05f;

    public bool Loop;

    /// <summary>Between two rounds, at least and at most.</summary>
    public Vector2 LoopIntervalRange;
}
