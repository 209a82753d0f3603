/*
 * Turns the pooled value into the form that an operator asks for, chosen by the type of the out
 * argument. The bool and number overloads switch on the type of the pool and read the slot at
 * Index; when nothing fits, they set false or 0 and return false. The bool overload falls back on
 * the int one and then on the double one, and the double overload leaves int, short and byte to
 * the int one.
 */
namespace Kelmora.ScriptingV2;

/// <content>
/// Conversions for the operators. Unlike <see cref="ConvertTo{T}"/>, they return whether the value fits, and any number
/// can be converted to a bool.
/// </content>
public readonly partial struct EvalVariable
{
    public bool Convert(out bool value)
    {
        switch (Pool)
        {
            case UntypedVariablePool<bool> bools:
                value = bools.Values[Index];
                return true;
            // Must be caught before the number steps: the double overload reads Progress, so any
            // progress other than 0 would count as true, whatever IsTrue says.
            case UntypedVariablePool<PartialBool> partials:
                value = partials.Values[Index].IsTrue;
                return true;
        }

        if (Convert(out int whole))
        {
            value = whole != 0;
            return true;
        }

        var isNumber = Convert(out double number);
        value = number != 0;
        return isNumber;
    }

    /// <summary>
    /// Takes only types whose values all fit an int. A float or double fails here, even 2.0, which
    /// sends the operators on to their double step.
    /// </summary>
    public bool Convert(out int value)
    {
        switch (Pool)
        {
            case UntypedVariablePool<int> ints:
                value = ints.Values[Index];
                return true;
            case UntypedVariablePool<bool> bools:
                value = bools.Values[Index] ? 1 : 0;
                return true;
            case UntypedVariablePool<short> shorts:
                value = shorts.Values[Index];
                return true;
            case UntypedVariablePool<byte> bytes:
                value = bytes.Values[Index];
                return true;
            default:
                value = 0;
                return false;
        }
    }

    /// <summary>
    /// Refuses a bool, which only the int overload takes as 0 or 1.
    /// </summary>
    public bool Convert(out double value)
    {
        switch (Pool)
        {
            case UntypedVariablePool<double> doubles:
                value = doubles.Values[Index];
                return true;
            case UntypedVariablePool<float> floats:
                value = floats.Values[Index];
                return true;
            case UntypedVariablePool<PartialBool> partials:
                value = partials.Values[Index].Progress;
                return true;
            case UntypedVariablePool<int> or UntypedVariablePool<short> or UntypedVariablePool<byte>:
                Convert(out int whole);
                value = whole;
                return true;
            default:
                value = 0;
                return false;
        }
    }

    public bool Convert(out string value)
    {
        value = ToString();
        return true;
    }
}
