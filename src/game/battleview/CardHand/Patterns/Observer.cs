namespace Patterns;

/// <summary>Tells listeners by the interfaces that they have: <c>Notify&lt;IRoundBegins&gt;(one => one.OnRoundBegins())</c>.</summary>
public abstract class Observer<T> : SingletonMB<T> where T : Observer<T>
{
    private readonly Dictionary<Type, List<IListener>> register = [];

    public void AddListener(IListener listener)
    {
        if (listener is null)
            throw new ArgumentNullException(nameof(listener), "Can't register Null as a Listener");
        foreach (var subject in listener.GetType().GetInterfaces())
        {
            if (!typeof(ISubject).IsAssignableFrom(subject) || subject == typeof(ISubject))
                continue;
            if (!register.TryGetValue(subject, out var listeners))
                register[subject] = listeners = [];
            listeners.Add(listener);
        }
    }

    public void RemoveListener(IListener listener)
    {
        foreach (var listeners in register.Values)
            listeners.Remove(listener);
    }

    public void RemoveSubject(Type subject) => register.Remove(subject);

    public void Notify<TSubject>(Action<TSubject> tell) where TSubject : class, ISubject
    {
        if (!register.TryGetValue(typeof(TSubject), out var listeners))
            return;
        foreach (var listener in listeners.ToArray())
            tell((TSubject)listener);
    }
}

/// <summary>What listeners can be told: an interface derived from this, with a method for each message.</summary>
public interface ISubject;

/// <summary>Hears of every <see cref="ISubject"/> that it implements.</summary>
public interface IListener;

/// <summary>The base of components that hear of a <typeparamref name="T"/> by delegates of their own.</summary>
public class DelegateObserver<T> : Component;
