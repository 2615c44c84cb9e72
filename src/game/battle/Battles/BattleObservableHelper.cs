namespace K7.BattleSystem;

/// <summary>What is to happen later in a battle, in battle seconds.</summary>
public sealed class BattleObservableHelper
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("BattleObservableHelper");

    private readonly List<IObservableAction?> actions = [];
    private bool walking;

    public int Count => actions.Count(action => action is not null);

    public IObservableAction Timer(float dur, Action<float> callback, bool isUpdateInBulletTime = false) =>
        Add(new TimerObservableAction(this, dur, callback, isUpdateInBulletTime));

    public IObservableAction Interval(float dur, Action<float> callback, bool isUpdateInBulletTime = false) =>
        Add(new IntervalObservableAction(this, dur, callback, isUpdateInBulletTime));

    public void RemoveAction(IObservableAction action)
    {
        var at = actions.IndexOf(action);
        if (at < 0)
            return;
        if (walking)
            actions[at] = null;         // so that nothing behind it loses its turn
        else
            actions.RemoveAt(at);
    }

    public void OnObservableUpdate(float dt, bool isBulletTime)
    {
        walking = true;
        for (var i = 0; i < actions.Count; i++)
        {
            if (actions[i] is not { } action || isBulletTime && !action.IsUpdateInBulletTime())
                continue;
            try
            {
                action.OnUpdate(dt);
            }
            catch (Exception e)
            {
                logger.ErrorOnce("{0}", e.ToString());
                RemoveAction(action);
            }
        }
        walking = false;
        actions.RemoveAll(static action => action is null);
    }

    private IObservableAction Add(IObservableAction action)
    {
        actions.Add(action);
        return action;
    }
}
