using System.Diagnostics.CodeAnalysis;

namespace MLib;

/// <summary>
/// Lets any value go through a chain of calls in one expression. The names in a row do the same; take the one that reads
/// best.
/// </summary>
public static class FluentExts
{
    public static TValue go<TValue>(this TValue msg) => msg;

    /// <summary>Hands the value to an action, if there is one, and goes on with the value.</summary>
    public static TValue go<TValue>(this TValue str, Action<TValue>? action)
    {
        action?.Invoke(str);
        return str;
    }

    /// <inheritdoc cref="go{TValue}(TValue, Action{TValue})"/>
    public static TValue G<TValue>(this TValue str, Action<TValue>? action) => str.go(action);

    /// <summary>Nothing happens without a value, or without an action.</summary>
    public static TValue safego<TValue>(this TValue str, Action<TValue>? action) => str is null ? str : str.go(action);

    public static TValue go<TValue, TResult>(this TValue str, Func<TValue, TResult> action)
    {
        action(str);
        return str;
    }

    public static TValue goIf<TValue, TResult>(this TValue str, bool b, Func<TValue, TResult> action) => b ? str.go(action) : str;

    /// <summary>Hands the value to an action, which has to be there, and goes on with the value.</summary>
    public static TValue Visit<TValue>(this TValue str, Action<TValue> action)
    {
        action(str);
        return str;
    }

    public static TValue Visit<TValue, TResult>(this TValue str, Func<TValue, TResult> action) => str.go(action);

    /// <inheritdoc cref="Visit{TValue}(TValue, Action{TValue})"/>
    public static TValue VisitG<TValue>(this TValue str, Action<TValue> action) => str.Visit(action);
    public static TValue VisitG<TValue, TResult>(this TValue str, Func<TValue, TResult> action) => str.go(action);

    /// <inheritdoc cref="Visit{TValue}(TValue, Action{TValue})"/>
    public static TValue ProcessG<TValue>(this TValue str, Action<TValue> action) => str.Visit(action);

    public static TValue VisitIf<TValue>(this TValue str, Func<TValue, bool> condition, Action<TValue> action) =>
        condition(str) ? str.Visit(action) : str;

    public static TValue VisitIf<TValue>(this TValue str, Func<TValue, bool> condition, Action action) =>
        str.VisitIf(condition, _ => action());

    /// <summary>Goes on with what the function makes of the value.</summary>
    public static TResult to<TValue, TResult>(this TValue input, Func<TValue, TResult> convertFunc) => convertFunc(input);
    public static TResult T<TValue, TResult>(this TValue input, Func<TValue, TResult> convertFunc) => convertFunc(input);
    public static TResult Then<TValue, TResult>(this TValue input, Func<TValue, TResult> convertFunc) => convertFunc(input);
    public static TResult ThenG<TValue, TResult>(this TValue input, Func<TValue, TResult> convertFunc) => convertFunc(input);
    public static TResult ApplyG<TValue, TResult>(this TValue input, Func<TValue, TResult> convertFunc) => convertFunc(input);
    public static TResult ConvertToG<TValue, TResult>(this TValue input, Func<TValue, TResult> convertFunc) => convertFunc(input);
    public static TResult Don<TValue, TResult>(this TValue input, Func<TValue, TResult> convertFunc) => convertFunc(input);

    public static string Process(this string str, Func<string, string> action) => action(str);

    /// <summary>The default value when there is nothing to convert, or nothing that converts.</summary>
    public static TResult? safeto<TValue, TResult>(this TValue str, Func<TValue, TResult>? action) =>
        str is null || action is null ? default : action(str);

    /// <summary>An object of another type is an invalid cast, never null.</summary>
    [return: NotNullIfNotNull(nameof(obj))]
    public static TResult? As<TResult>(this object? obj) => obj is null ? default : (TResult)obj;

    /// <inheritdoc cref="As"/>
    [return: NotNullIfNotNull(nameof(obj))]
    public static TResult? CastG<TResult>(this object? obj) => obj.As<TResult>();

    public static Func<TValue, bool> Not<TValue>(this Func<TValue, bool> func) => value => !func(value);

    public static Action ToVoid<TResult>(this Func<TResult> action) => () => action();

    /// <summary>What the action throws goes to the handler and no further.</summary>
    public static void catchgo(this Action action, Action<Exception> onError)
    {
        try { action(); }
        catch (Exception e) { onError(e); }
    }
}
