/*
 * Turns a text into a number, or null. Eval sends a text that begins with '@' to Call, which cuts
 * out the arguments and reckons them with Formula, and the rest straight to Formula. Formula reads
 * from left to right with one stack for numbers and one for operators, and Apply takes its
 * operands from the first and puts the result back. An exception in any of them ends in Eval,
 * which logs the text and returns null.
 */
using System.Globalization;

namespace K7.BattleSystem.Utility;

/// <summary>
/// Arithmetic of authors: + - * / % ^ and parentheses, and "@max(1,2)", min, round, floor, condition as the whole of it.
/// What isn't a part of a formula is passed over, and a division by zero leaves the number as it is.
/// </summary>
public static class Evaluator
{
    /// <summary>
    /// Marks a minus that is a sign, to tell it from subtraction on the operator stack. A '!' in
    /// the text itself is passed over and never gets there.
    /// </summary>
    private const char Negate = '!';

    /// <summary>Null when there is nothing to reckon.</summary>
    public static double? Eval(string? statement)
    {
        var text = statement.AsSpan().Trim();
        if (text.IsEmpty)
            return null;
        try
        {
            return text[0] == '@' ? Call(text) : Formula(text);
        }
        catch (Exception)
        {
            GConsole.WriteLineError("计算表达式格式错误：" + text.ToString());
            return null;
        }
    }

    private static double? Call(ReadOnlySpan<char> text)
    {
        int open = text.IndexOf('('), close = text.LastIndexOf(')');
        if (open < 1 || close < open)
            return null;
        // Splits at each comma, so "1,200" can't be an argument here: it becomes 1 and 200.
        var arguments = text[(open + 1)..close].ToString().Split(',');
        var first = arguments[0];
        // Round and floor narrow to float first, which takes up tiny errors: 2.9999999999 floors
        // to 3. Halves round to the even number, 2.5 to 2.
        return text[1..open] switch
        {
            "max" => arguments is [_, var second, ..] ? Both(Formula(first), Formula(second), Math.Max) : null,
            "min" => arguments is [_, var second, ..] ? Both(Formula(first), Formula(second), Math.Min) : null,
            "condition" => BattleConvertor.CheckCondition(first) ? 1 : 0,
            "round" => Formula(first) is { } number ? Math.Round((float)number) : null,
            "floor" => Formula(first) is { } number ? Math.Floor((float)number) : null,
            _ => null,
        };

        static double? Both(double? a, double? b, Func<double, double, double> choose) => a is { } x && b is { } y ? choose(x, y) : null;
    }

    /// <summary>
    /// In "2+3*4" the '*' binds tighter than the waiting '+', so both wait; at the end 3*4 gives
    /// 12, then 2+12 gives 14.
    /// </summary>
    private static double? Formula(ReadOnlySpan<char> text)
    {
        Span<double> numberRoom = stackalloc double[32];
        Span<char> operatorRoom = stackalloc char[32];
        var numbers = new SmallStack<double>(numberRoom);
        var operators = new SmallStack<char>(operatorRoom);
        // True at the start, after '(' and after an operator: there '-' is a sign, as in "2*-3",
        // which gives -6.
        var expectsNumber = true;
        for (var at = 0; at < text.Length;)
        {
            var c = text[at];
            if (char.IsAsciiDigit(c) || c == '.')
            {
                var length = NumberLength(text[at..]);
                numbers.Push(double.Parse(text.Slice(at, length), NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture));
                at += length;
                expectsNumber = false;
                continue;
            }
            at++;
            switch (c)
            {
                case '(':
                    operators.Push(c);
                    expectsNumber = true;
                    break;
                case ')':
                    // The loop's condition also takes the '(' off the stack, which ends it.
                    while (operators.Count > 0 && operators.Pop() is var inner and not '(')
                        Apply(ref numbers, inner);
                    expectsNumber = false;
                    break;
                // Pushed without applying what waits, whose right-hand number is still to come.
                case '-' when expectsNumber:
                    operators.Push(Negate);
                    break;
                case '+' when expectsNumber:
                    break;
                case '+' or '-' or '*' or '/' or '%' or '^':
                    // Equal ranks are applied at once, so operators group from the left: "10-4-3"
                    // is 3 and "2^3^2" is 64. A sign ranks with '^', so "-2^2" is 4.
                    while (operators.Count > 0 && operators.Peek() != '(' && Power(operators.Peek()) >= Power(c))
                        Apply(ref numbers, operators.Pop());
                    operators.Push(c);
                    expectsNumber = true;
                    break;
            }
        }
        while (operators.Count > 0)
        {
            // A '(' left open is dropped: "(1+2" gives 3.
            if (operators.Pop() is var rest and not '(')
                Apply(ref numbers, rest);
        }
        // Numbers with no operator between them, as in "3 4", leave two on the stack and give
        // null.
        return numbers.Count == 1 ? numbers.Pop() : null;
    }

    private static int Power(char opr) => opr switch
    {
        '+' or '-' => 1,
        '*' or '/' => 2,
        _ => 3,
    };

    private static void Apply(ref SmallStack<double> numbers, char opr)
    {
        // An operator without its second number is left out.
        if (numbers.Count < (opr == Negate ? 1 : 2))
            return;
        // The right-hand number was pushed last, so it comes off first.
        var b = numbers.Pop();
        if (opr == Negate)
        {
            numbers.Push(-b);
            return;
        }
        var a = numbers.Pop();
        numbers.Push(opr switch
        {
            '+' => a + b,
            '-' => a - b,
            '*' => a * b,
            '/' => b == 0 ? a : a / b,
            '%' => a % b,
            _ => Math.Pow(a, b),
        });
    }

    /// <summary>"1,200.5" or "3E-05", which is how small numbers are written.</summary>
    private static int NumberLength(ReadOnlySpan<char> text)
    {
        var length = 0;
        while (length < text.Length && (char.IsAsciiDigit(text[length]) || text[length] is '.' or ','))
            length++;
        var exponent = text[length..];
        if (exponent.Length > 1 && exponent[0] is 'e' or 'E')
        {
            // In "3E-05" the digits start two places after the 3. Without a digit there, as in
            // "3e", the number ends before the 'e'.
            var digits = exponent[1] is '+' or '-' ? 2 : 1;
            if (digits < exponent.Length && char.IsAsciiDigit(exponent[digits]))
            {
                length += digits;
                while (length < text.Length && char.IsAsciiDigit(text[length]))
                    length++;
            }
        }
        return length;
    }

    /// <summary>
    /// A stack over room that the caller provides. Pass it by ref: a copy would keep its own Count.
    /// </summary>
    private ref struct SmallStack<T>(Span<T> room)
    {
        private Span<T> room = room;

        public int Count { get; private set; }

        public void Push(T value)
        {
            // When full it moves to a heap array twice the size, so a long formula goes on past 32
            // entries.
            if (Count == room.Length)
            {
                var larger = new T[room.Length * 2];
                room.CopyTo(larger);
                room = larger;
            }
            room[Count++] = value;
        }

        /// <summary>
        /// Callers check Count first; on an empty stack the index is -1 and throws.
        /// </summary>
        public T Pop() => room[--Count];

        public readonly T Peek() => room[Count - 1];
    }
}
