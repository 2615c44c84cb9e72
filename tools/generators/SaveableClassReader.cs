/*
 * Writes, as C# text, the statements that register a saveable class and the closed generic types
 * its properties use. Statements decides what is registered, and Describe joins the constructor,
 * marks and properties into one statement. Everything is read from compiler symbols, so nothing is
 * loaded or run. Whatever the generated code couldn't name or construct gets no statement at all.
 * The class given to the constructor also decides which internal symbols are within reach.
 */
using Microsoft.CodeAnalysis;

namespace Saveables;

/// <summary>What one class contributes: itself, and the lists and dictionaries that its properties are of.</summary>
internal sealed class SaveableClassReader(INamedTypeSymbol type)
{
    private const string Library = "global::KXFrameWork.SPojo.";

    public IEnumerable<string> Statements()
    {
        // An open generic class has no single type to register; its closed forms are found through
        // the properties that use them.
        if (!IsSaveable(type) || type.IsGenericType)
            yield break;
        if (Describe(type) is { } self)
            yield return self;
        // Looks only at properties the class itself declares, not inherited ones. Two properties
        // of the same type give the same statement twice.
        foreach (var property in type.GetMembers().OfType<IPropertySymbol>())
            if (property.Type is not INamedTypeSymbol { IsGenericType: true } kept || !IsWithinReach(kept))
                continue;
            else if (IsSaveable(kept) && Describe(kept) is { } dictionary)
                yield return dictionary;
            else if (IsList(kept) && Extends(kept.TypeArguments[0], "SaveablePojo"))
                yield return $"SaveableClasses.AddList<{Name(kept.TypeArguments[0])}>();";
    }

    private string? Describe(INamedTypeSymbol made)
    {
        if (made.IsAbstract || !IsWithinReach(made) || Construct(made) is not { } create)
            return null;
        var properties = Properties(made).ToList();
        // All or nothing: one property whose type can't be named drops the whole description, so a
        // class is never registered with part of its properties. A finished entry reads like
        // new("Hp", typeof(int), true, SaveableMarks.None).
        return properties.TrueForAll(one => IsWithinReach(one.Type))
            ? $"SaveableClasses.Add(new(typeof({Name(made)}), static domain => {create}, {Marks(made)}, ["
                + string.Join(", ", properties.Select(static one =>
                    $"new(\"{one.Name}\", typeof({Name(one.Type)}), {(IsPublic(one) ? "true" : "false")}, {Marks(one)})"))
                + "]));"
            : null;
    }

    /// <summary>Those of the class itself first, then those of its base, and so on; without those that are never kept.</summary>
    private static IEnumerable<IPropertySymbol> Properties(INamedTypeSymbol made)
    {
        // Holds name and type together, so an override is listed once, as the most derived class
        // declares it, while a property hidden by one of another type is listed as well.
        var met = new HashSet<string>();
        for (var owner = made; owner is not null; owner = owner.BaseType)
            foreach (var one in owner.GetMembers().OfType<IPropertySymbol>())
            {
                // Private properties count only in the class itself, not in its bases. The set is
                // asked last, so that a property skipped for another reason doesn't block one
                // further down.
                if (one.IsStatic || one.IsIndexer || !one.ExplicitInterfaceImplementations.IsEmpty
                    || (one.DeclaredAccessibility == Accessibility.Private && !SymbolEqualityComparer.Default.Equals(owner, made))
                    || !met.Add(one.Name + ":" + Name(one.Type)))
                    continue;
                // Checked after the property has entered the set: one marked Ignore in a derived
                // class therefore also keeps out the same property of its base.
                var marks = Marks(one);
                if (CanBeKept(one.Type) && !marks.Contains("Ignore") && (IsPublic(one) || marks.Contains("Include")))
                    yield return one;
            }
    }

    private string? Construct(INamedTypeSymbol made)
    {
        // Who has to say more than that is made by reflection.
        if (HasRequiredMembers(made))
            return null;
        // A constructor that takes the domain is preferred to one without parameters. If neither
        // can be reached, the result is null and Describe gives up.
        var constructors = made.InstanceConstructors.Where(one => IsWithinReach(one)).ToList();
        return constructors.Exists(static one => one.Parameters.Length == 1 && Name(one.Parameters[0].Type) == Library + "SPojoDomain")
            ? $"new {Name(made)}(domain)"
            : constructors.Exists(static one => one.Parameters.IsEmpty) ? $"new {Name(made)}()" : null;
    }

    /// <summary>
    /// Required members are inherited, so the bases are searched too; a plain "new" would not
    /// compile with them.
    /// </summary>
    private static bool HasRequiredMembers(INamedTypeSymbol? made)
    {
        for (; made is not null; made = made.BaseType)
            if (made.GetMembers().Any(static one => one is IPropertySymbol { IsRequired: true } or IFieldSymbol { IsRequired: true }))
                return true;
        return false;
    }

    private static string Marks(ISymbol marked)
    {
        // "SPojoPrivateAttribute" is SaveableMarks.Private.
        var marks = marked.GetAttributes()
            .Select(static one => one.AttributeClass!)
            .Where(static one => Name(one).StartsWith(Library + "SPojo", StringComparison.Ordinal))
            .Select(static one => "SaveableMarks." + one.Name.Substring(5, one.Name.Length - 5 - "Attribute".Length));
        // Several marks are joined as flags. Without any, the text is still a valid expression.
        return string.Join(" | ", marks.DefaultIfEmpty("SaveableMarks.None"));
    }

    /// <summary>Code beside the class can name it.</summary>
    private bool IsWithinReach(ISymbol symbol)
    {
        // A generic type is only as reachable as its arguments: a list of a private class can't be
        // named either.
        if (symbol is INamedTypeSymbol named && !named.TypeArguments.All(IsWithinReach))
            return false;
        // Internal symbols can be named only from the same assembly.
        var isOurs = SymbolEqualityComparer.Default.Equals(symbol.ContainingAssembly, type.ContainingAssembly);
        // Climbs through the containing types up to the namespace, because a public class nested
        // in a private one is still hidden.
        for (; symbol is not null and not INamespaceSymbol; symbol = symbol.ContainingSymbol)
            if (symbol is INamedTypeSymbol { IsFileLocal: true }
                || symbol.DeclaredAccessibility is not Accessibility.Public
                && !(isOurs && symbol.DeclaredAccessibility is Accessibility.Internal or Accessibility.ProtectedOrInternal))
                return false;
        return true;
    }

    /// <summary>
    /// One public accessor is enough, so a property with a public getter and a private setter
    /// counts as public.
    /// </summary>
    private static bool IsPublic(IPropertySymbol one) =>
        one.GetMethod?.DeclaredAccessibility == Accessibility.Public || one.SetMethod?.DeclaredAccessibility == Accessibility.Public;

    /// <summary>
    /// Strings, value types, saveables and their lists are kept. Of the value types, bool and
    /// nullable ones are left out: int passes, int? doesn't.
    /// </summary>
    private static bool CanBeKept(ITypeSymbol type) =>
        type.SpecialType == SpecialType.System_String
        || (type.IsValueType && type.SpecialType != SpecialType.System_Boolean && type.OriginalDefinition.SpecialType != SpecialType.System_Nullable_T)
        || IsSaveable(type) || IsList(type);

    private static bool IsList(ITypeSymbol type) => Name(type.OriginalDefinition) == Library + "SList<T>";
    private static bool IsSaveable(ITypeSymbol type) => Extends(type, "Saveable");

    /// <summary>
    /// The type itself counts as well as its bases. The short name is compared first, which spares
    /// building the full one for most types.
    /// </summary>
    private static bool Extends(ITypeSymbol? type, string name)
    {
        for (; type is not null; type = type.BaseType)
            if (type.Name == name && Name(type) == Library + name)
                return true;
        return false;
    }

    /// <summary>
    /// Full names begin with "global::", so they mean the same type wherever the generated code
    /// stands; built-in types keep their keywords, such as int.
    /// </summary>
    private static string Name(ITypeSymbol type) => type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat);
}
