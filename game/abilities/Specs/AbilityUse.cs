namespace Borvane.Game.Abilities;

/// <summary>One use of an ability: prepares, runs and ends it, and then emits true. Unsubscribing interrupts it.</summary>
internal sealed class AbilityUse(AbilitySpec spec, uint tick) : IObservable<bool>
{
    public IDisposable Subscribe(IObserver<bool> observer)
    {
        var run = new Run(spec, observer);
        run.Prepare(tick);
        return run;
    }

    private sealed class Run(AbilitySpec spec, IObserver<bool> observer) : IObserver<Unit>, IDisposable
    {
        private IDisposable? preparing;
        private IDisposable? acting;
        private bool mayAct;
        private bool isActing;
        private bool isOver;

        public void Prepare(uint tick)
        {
            try
            {
                Follow(spec.PreActivate(tick), ref preparing);
            }
            catch (Exception error) when (!isOver)
            {
                OnError(error);
            }
        }

        public void OnNext(Unit value) => mayAct = true;

        public void OnCompleted()
        {
            if (isOver)
                return;

            try
            {
                if (mayAct && !isActing)
                {
                    isActing = true;
                    Follow(spec.ActivateAbility(), ref acting);
                    return;
                }

                spec.EndAbility();
            }
            catch (Exception error) when (!isOver)
            {
                OnError(error);
                return;
            }

            isOver = true;
            observer.OnNext(true);
            observer.OnCompleted();
        }

        public void OnError(Exception error)
        {
            if (isOver)
                return;

            Dispose();
            observer.OnError(error);
        }

        public void Dispose()
        {
            isOver = true;
            preparing?.Dispose();
            acting?.Dispose();
        }

        /// <summary>The step, and with it the whole use, may end before its subscription is returned.</summary>
        private void Follow(IObservable<Unit> step, ref IDisposable? subscription)
        {
            subscription = step.Subscribe(this);
            if (isOver)
                subscription.Dispose();
        }
    }
}
