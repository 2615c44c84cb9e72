namespace ZiruZudidu;

/// <summary>
/// A film while it plays, and those that it plays within itself: they share what cancels them. When the outermost one ends, it closes
/// the windows that it opened and gives the camera back.
/// </summary>
internal sealed class FilmRun : IDisposable
{
    private static readonly List<FilmRun> playing = [];

    private readonly StoryGraph film;
    private readonly CancellationTokenSource cancel;
    private readonly FilmScreen? before;
    private readonly Scene stage = World.Current.Scenes.Active;
    private bool isForgotten;

    private FilmRun(StoryGraph film, CancellationTokenSource cancel)
    {
        (this.film, this.cancel) = (film, cancel);
        if (!playing.Exists(other => other.cancel == cancel))
        {
            before = new();
            StudioSceneBindingOption.LinkSceneConfig();
        }
        playing.Add(this);
    }

    /// <summary>Asked before each step.</summary>
    public bool GoesOn
    {
        get
        {
            if (cancel.IsCancellationRequested && !isForgotten)
                Mini.Error("图的执行被取消");
            return !cancel.IsCancellationRequested && stage.IsLoaded;
        }
    }

    public static FilmRun Begin(StoryGraph film, CancellationTokenSource cancel) =>
        playing.Exists(other => other.film == film && other.cancel == cancel)
            ? throw new InvalidOperationException($"{film.Name} plays itself")
            : new(film, cancel);

    /// <summary>The player has gone: nothing of a film follows him.</summary>
    public static void Forget()
    {
        foreach (var run in playing)
        {
            run.isForgotten = true;
            run.cancel.Cancel();
        }
    }

    public void Dispose()
    {
        playing.Remove(this);
        before?.Restore();
    }
}
