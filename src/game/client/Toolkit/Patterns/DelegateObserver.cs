namespace Patterns;

/// <summary>The base of components that hear of a <typeparamref name="T"/> by delegates of their own.</summary>
public class DelegateObserver<T> : Component;
