using System.Reflection;

namespace Engine;

/// <summary>
/// A method that authors hung on an event of a component. It is remembered beside the event itself, which code changes as
/// it likes: a copy gets the authors' methods, on its own components, and nothing else.
/// </summary>
internal sealed record EventBinding(int Member, Component Target, MethodInfo Method)
{
    /// <summary>Gives a component its bound methods; several of one event are called in their order.</summary>
    public static void Apply(Component component, List<EventBinding> bindings)
    {
        component.BoundEvents = bindings;
        var known = AuthoredClass.Of(component.GetType());
        foreach (var one in bindings.GroupBy(binding => binding.Member))
        {
            var type = known.Members[one.Key].Type;
            known.Set(component, one.Key, Delegate.Combine([.. one.Select(binding => binding.Method.CreateDelegate(type, binding.Target))]));
        }
    }
}
