using System.Reflection;

namespace Engine;

/// <summary>
/// A method that authors hung on an event of a component, or of a record within it. It is remembered beside the event, which
/// code changes as it likes: a copy gets the authors' methods, on its own components, and nothing else.
/// </summary>
internal sealed record EventBinding(object Owner, int Member, Component Target, MethodInfo Method)
{
    /// <summary>Gives the events of a component their methods; several of one event are called in their order.</summary>
    public static void Apply(Component component, List<EventBinding> bindings)
    {
        component.BoundEvents = bindings;
        foreach (var one in bindings.GroupBy(binding => (binding.Owner, binding.Member)))
        {
            var member = AuthoredClass.Of(one.Key.Owner.GetType()).Members[one.Key.Member];
            member.Set(one.Key.Owner, Delegate.Combine([.. one.Select(binding => binding.Method.CreateDelegate(member.Type, binding.Target))]));
        }
    }
}
