using System.Collections;
using System.Diagnostics;

namespace Zentro;

[Flags]
public enum CoroutineOptions
{
    Run = 1,

    /// <summary>The whole routine runs in its first step.</summary>
    Complete = 2,

    /// <summary>
    /// Runs many steps of the routine in each frame, for up to a twentieth of a second. This works only if another routine yields it.
    /// </summary>
    SkipFrames = 4,

    /// <summary>The first step runs at once, inside the call that starts the routine.</summary>
    Immediate = 8,
    Default = Run | Immediate,
}

public sealed partial class CoroutineCore
{
    /// <summary>
    /// A running routine. Other code can use it as a handle to stop the routine or wait for it. An exception in a step ends only this
    /// routine.
    /// </summary>
    public sealed class Routine : IEnumerator
    {
        // How long steps may run in one frame with the option SkipFrames. This is measured with Stopwatch, because the game's own clock may
        // stand still.
        static readonly long skipFramesBudget = Stopwatch.Frequency / 20;
        static long _skipFramesGate;

        readonly CoroutineOptions options;
        Routine? instruction;
        bool _inStep;
        bool _isAwaited;

        public Routine(IEnumerator logic, CoroutineOptions options = CoroutineOptions.Default, Loop loop = Loop.Update)
        {
            this.logic = logic;
            this.options = options;
            this.loop = loop;
            if ((options & CoroutineOptions.Immediate) != 0)
                Update();
        }

        public Loop loop { get; }
        public int order { get; init; }
        public bool isComplete { get; private set; }
        public object? Current => null;

        internal IEnumerator? logic { get; private set; }
        internal bool isStopped { get; private set; }

        public void Update()
        {
            if (isComplete || _inStep)
                return;

            _inStep = true;
            try
            {
                Step();
            }
            catch (Exception error)
            {
                Log.Exception(error);
                isComplete = true;
            }
            _inStep = false;

            if (isComplete || (isStopped && !_isAwaited))
                Release();
        }

        public bool MoveNext()
        {
            _isAwaited = true;
            Update();
            if ((options & CoroutineOptions.SkipFrames) != 0)
            {
                while (!isComplete && !_inStep && !IsBudgetSpent())
                    Update();
            }
            return !isComplete;
        }

        public void Complete()
        {
            while (!isComplete && !_inStep)
                Update();
        }

        public void Destroy()
        {
            isComplete = true;
            Release();
        }

        void IEnumerator.Reset() => throw new NotSupportedException();

        internal void Stop()
        {
            isStopped = true;
            // A routine that another one waits for still runs to its end, so nothing may be released yet.
            if (!_isAwaited)
                Release();
        }

        void Step()
        {
            if (instruction is not null)
            {
                if (instruction.MoveNext() || isComplete)
                    return;
                instruction = null;
            }

            if ((options & CoroutineOptions.Complete) != 0)
            {
                RunToEnd(logic!);
                isComplete = true;
            }
            else if (!logic!.MoveNext())
                isComplete = true;
            else if (isComplete)
                return;
            else if (logic.Current is IEnumerator nested)
                instruction = new Routine(nested, options, loop);
            else if (logic.Current is Operation operation)
                instruction = new Routine(WaitFor(operation), options, loop);
        }

        static WaitWhile WaitFor(Operation operation) => new(() => !operation.IsDone);

        /// <summary>
        /// Runs the <c>finally</c> blocks that the routine is in, innermost first. If a step is running, they run at its end.
        /// </summary>
        void Release()
        {
            if (_inStep)
                return;

            var (nested, own) = (instruction, logic as IDisposable);
            (instruction, logic) = (null, null);
            nested?.Destroy();
            Guarded.Run(own, static logic => logic?.Dispose());
        }

        static void RunToEnd(IEnumerator logic)
        {
            // Skips waits. They would never end, because the game's time doesn't change within a step.
            if (logic is WaitObject)
                return;

            using var cleanUp = logic as IDisposable;
            try
            {
                while (logic.MoveNext())
                {
                    if (logic.Current is IEnumerator nested)
                        RunToEnd(nested);
                }
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }

        static bool IsBudgetSpent()
        {
            var now = Stopwatch.GetTimestamp();
            if (now < _skipFramesGate)
                return false;
            _skipFramesGate = now + skipFramesBudget;
            return true;
        }
    }
}
