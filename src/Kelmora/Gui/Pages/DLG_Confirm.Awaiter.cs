using System.Runtime.CompilerServices;

namespace Kelmora.Gui;

partial class DLG_Confirm
{
    /// <summary>Continues the awaiting method with the player's answer, once the box has closed.</summary>
    public readonly struct ConfirmAwaiter : INotifyCompletion
    {
        private readonly Question _question;

        internal ConfirmAwaiter(Question question) => _question = question;

        public bool IsCompleted => _question.IsAnswered;

        public bool GetResult() => _question.Answer;

        public void OnCompleted(Action continuation) => _question.Then(continuation);

        public ConfirmAwaiter GetAwaiter() => this;
    }

    /// <summary>One question. Its answer can't reach code that awaits another question.</summary>
    internal sealed class Question
    {
        private Action? _goOn;

        public bool IsAnswered { get; private set; }
        public bool Answer { get; private set; }

        public void Take(bool answer)
        {
            IsAnswered = true;
            Answer = answer;
            _goOn?.Invoke();
        }

        public void Then(Action continuation)
        {
            if (IsAnswered)
                continuation();
            else
                _goOn += continuation;
        }
    }
}
