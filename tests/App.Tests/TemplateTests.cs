/*
 * Looks for fields that were left unbound in the prefabs of the game. The prefab keys are
 * collected once and each becomes a test case, which loads its template in a world of its own and
 * lists the fields without a value. Nullability annotations in the component classes decide which
 * fields have to be bound.
 */
using System.Collections;
using System.Reflection;
using Engine;

namespace App.Tests;

/// <summary>What authors have put together for the game's own classes.</summary>
public sealed class TemplateTests
{
    private static readonly string[] keys = FindKeys();

    public static TheoryData<string> Keys => [.. keys];

    [Theory]
    [MemberData(nameof(Keys))]
    public void All_fields_of_a_template_are_bound(string key)
    {
        using var game = new GameWorld();
        var template = game.World.Assets.Get<SceneObject>(key)!;
        // Components of the engine's own assembly are passed over, and inactive objects are
        // searched too.
        var missing = from component in template.AllBelow<Component>(includeInactive: true)
                      where component.GetType().Assembly != typeof(Component).Assembly
                      from field in component.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public)
                      where MustBeBound(field) && !IsBound(field.GetValue(component))
                      select $"{component.Owner.Path}: {component.GetType().Name}.{field.Name}";
        Assert.Empty(missing);
    }

    private static string[] FindKeys()
    {
        using var game = new GameWorld();
        return [.. game.World.Assets.Open.SelectMany(bundle => bundle.Keys)
            .Where(key => key.EndsWith(".prefab", StringComparison.Ordinal))
            .Order(StringComparer.Ordinal)];
    }

    /// <summary>
    /// A field declared as Button? may stay empty, while one declared as Button may not. Fields
    /// that are neither engine objects, transforms nor lists aren't checked.
    /// </summary>
    private static bool MustBeBound(FieldInfo field) =>
        new NullabilityInfoContext().Create(field).ReadState == NullabilityState.NotNull
        && (IsPart(field.FieldType) || typeof(IList).IsAssignableFrom(field.FieldType));

    private static bool IsPart(Type type) => typeof(EngineObject).IsAssignableFrom(type) || typeof(Transform).IsAssignableFrom(type);

    /// <summary>
    /// A list counts as bound if all its entries are, so one null entry fails it and an empty list
    /// passes.
    /// </summary>
    private static bool IsBound(object? value) => value switch
    {
        IList list => list.Cast<object?>().All(IsBound),
        _ => value is not null,
    };
}
