using Kelmora.Foundation;

namespace Kelmora.Store;

// Reading commands from text, and applying them to variables.
public partial class Modification
{
    private static readonly (Operators Operator, string Text)[] OperatorTexts =
    [
        (Operators.Equal, "="),
        (Operators.AddEquals, "+="),
        (Operators.SubEquals, "-="),
        (Operators.MulEqual, "*="),
        (Operators.DivEqual, "/="),
        (Operators.Compare, "=="),
    ];

    /// <summary>
    /// Reads a command such as "Field*=1.5". The text doesn't tell whether the command is continuous or instantaneous.
    /// </summary>
    public static CommandData ParseCommand(string line)
    {
        for (var at = 0; at < line.Length; at++)
            for (var i = OperatorTexts.Length - 1; i >= 0; i--)
            {
                var (kind, text) = OperatorTexts[i];
                if (string.CompareOrdinal(line, at, text, 0, text.Length) == 0)
                    return new CommandData(line[..at], kind, line[(at + text.Length)..]);
            }
        return CommandData.Identity;
    }

    /// <summary>Applies a command to a bool. Every value except "false" means true.</summary>
    public static void ApplyCommand(ref bool variable, in CommandData command, ref CommandContext context)
    {
        if (context.IsValidation)
            return;
        var value = command.Value != "false";
        switch (command.Operator)
        {
            case Operators.Equal: variable = value; break;
            case Operators.AddEquals: variable |= value; break;
            case Operators.MulEqual: variable &= value; break;
            case Operators.Compare: context.Result = variable == value; break;
        }
    }

    public static void ApplyCommand(ref int variable, in CommandData command, ref CommandContext context)
    {
        if (context.IsValidation)
            return;
        var value = TextParser.ReadInt(command.Value);
        switch (command.Operator)
        {
            case Operators.Equal: variable = value; break;
            case Operators.AddEquals: variable += value; break;
            case Operators.SubEquals: variable -= value; break;
            case Operators.MulEqual: variable *= value; break;
            case Operators.DivEqual: variable = value == 0 ? 0 : (int)((long)variable / value); break;
            case Operators.Compare: context.Result = variable == value; break;
        }
    }

    public static void ApplyCommand(ref float variable, in CommandData command, ref CommandContext context)
    {
        if (context.IsValidation)
            return;
        var value = ReadFloat(command.Value);
        switch (command.Operator)
        {
            case Operators.Equal: variable = value; break;
            case Operators.AddEquals: variable += value; break;
            case Operators.SubEquals: variable -= value; break;
            case Operators.MulEqual: variable *= value; break;
            case Operators.DivEqual: variable /= value; break;
            case Operators.Compare: context.Result = variable == value; break;
        }
    }

    /// <summary>Calculates how much has to be delivered to the item to carry out the command.</summary>
    public static void ApplyCommand(ref ResourceSet delivery, ResourceItemBase item, in CommandData command, ref CommandContext context)
    {
        if (context.IsValidation)
            return;
        double value = ReadFloat(command.Value);
        double? amount = command.Operator switch
        {
            Operators.Equal => value - item.Amount,
            Operators.AddEquals => value,
            Operators.SubEquals => -value,
            Operators.MulEqual => item.Amount * (value - 1),
            Operators.DivEqual => item.Amount * (1 / value - 1),
            _ => null,
        };
        if (amount is not null)
            delivery = new ResourceSet(item.Currency, Math.Round(amount.Value));
        else if (command.Operator == Operators.Compare)
            context.Result = item.Amount == value;
    }

    private static float ReadFloat(string text) => TextParser.ReadFloat(text);
}
