namespace K7Engine;

/// <summary>A plain object of which there is one, made when it is first asked for, that lives with the frames like a component.</summary>
public abstract class BehaviourSingleton<T> : BaseBehaviourSingleton where T : BehaviourSingleton<T>, new()
{
    private static T? sInstance;

    public static T Instance
    {
        get
        {
            if (sInstance is null)
            {
                sInstance = new();
                sInstance.OnCreate();
                BehaviourSingleSystem.Instance.RegSingleton(sInstance);
            }
            return sInstance;
        }
    }

    public static void RegSingleton(BaseBehaviourSingleton singleton) => BehaviourSingleSystem.Instance.RegSingleton(singleton);

    internal override void Forget() => sInstance = null;
}
