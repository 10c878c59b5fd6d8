# The oven is warm again, and one loaf too many is baked.

day 6 "Bread and Samanu" areas=7 stars=11
  reward 30 Coin=100
  reward 60 InfiniteHeart=30
  reward 100 Coin=200 WaterPipe=1

marks
  oven-toranj        17.4,.7
  oven-driver        20.6,-1
  oven-teaglass      19.6,-.3
  oven-hazelnut      18.6,.3
  oven-baker         21.6,-2.8
  oven-view          20,-1.4
  oven-view-2        19.2,-2.6
  oven-dog           18.6,-4.9
  oven-dog-from      18.9,-6.2
  oven-dog-2         18.2,-3.9
  oven-dog-3         17.2,-3
  chimney-rocket     19.4,-2.9
  chimney-smoke      20.4,-5.4,2.6
  chimney-view       20.7,-1.9
  chimney-rocket-2   20.2,-2.4
  chimney-toranj     18,.2
  chimney-uncle      19,-1.2
  chimney-baker      22,-3
  chimney-hazelnut   21.6,-.8
  chimney-agha       16.6,.2
  chimney-nana       23.6,-3.4
  chimney-cat        20.2,-1.2
  chimney-niloo      16.8,-3.4
  chimney-rocket-3   20.4,-5.4,4.6
  chimney-cat-2      19.8,.3
  chimney-soot       20.4,-5.4,2.7
  chimney-soot-2     19,-1.2,1
  chimney-soot-3     21.6,-.8,.6
  face-toranj        18,.2,1.3
  face-uncle         19,-1.2,1.5
  face-baker         22,-3,1.7
  face-hazelnut      21.6,-.8,1.05
  face-nana          23.6,-3.4,1.15
  face-agha          16.6,.2,1.35
  face-niloo         16.8,-3.4,1.35
  chimney-screw      23,-2.4
  chimney-screw-from 23,-2.4,2.6
  bakery-first-loaf  20.9,-1.9,1.1
  bakery-view        20.4,-2.2
  bakery-toranj      18.2,-.2
  bakery-uncle       19.4,-1.5
  bakery-baker       21.6,-2.8
  bakery-hazelnut    20.6,-.2
  bakery-chips       20,-3.4,.8
  bakery-dust        21,-3.4
  bakery-notes       19,-.6,1.2
  queue-view         19.2,-1.1
  queue-toranj       16.2,.2
  queue-baker        20.8,-2.8
  queue-driver       19.2,-1.2
  queue-teaglass     18,-.9
  queue-hazelnut     21.6,-1
  queue-driver-2     18.2,-.8
  queue-teaglass-2   19.4,-1.2
  queue-driver-3     17.8,.3
  queue-teaglass-3   21,-1.5
  queue-hazelnut-2   22.2,-.6
  queue-loaf-1       17.8,.3,2
  queue-loaf-2       17.8,.3,2.35
  queue-loaf-3       17.8,.3,2.7
  kennel-view        26.1,-1.9
  kennel-toranj      23,-.7
  kennel-uncle       25.3,-4.3
  kennel-ruler       26.6,-5.6
  kennel-nana        23.4,-3.4
  kennel-dog         27.9,-2.7
  kennel-dog-2       26.75,-3.7,-.55
  kennel-dog-3       26.7,-3.15,-.25
  kennel-dog-4       26.4,-1.2
  kennel-screw       24.2,-1
  kennel-screw-from  24.2,-1,2.6
  samanu-view        21.8,-1.8
  samanu-toranj      20.4,-.4
  samanu-nana        23.4,-3.1
  samanu-hazelnut    21.9,-.3
  samanu-baker       21,-2.5
  samanu-foam        22.4,-1.9,.7
  samanu-view-2      21.4,-1.8
  samanu-toranj-2    19.4,-.2
  samanu-mahmonir    19.4,-2.4
  samanu-ruler       21.2,-2.5
  samanu-baker-2     23.8,-4.4
  samanu-hazelnut-2  21.4,-.4
  samanu-held-samanu 19.4,-.2,2.5
  loaf-loaf          19.6,-1.6
  loaf-lane-prints   19.6,-.9
  loaf-ice-prints    19.4,2.2
  loaf-view          19.8,-1.4
  loaf-baker         20.2,-2.7
  loaf-toranj        18.2,-.6
  loaf-dog           21.8,-.4
  loaf-view-2        21.4,2.6

prop Rocket rocket-broom at=chimney-rocket pace=7 air
prop SootToranj soot-smudge at=face-toranj depth=.3
prop SootUncle soot-smudge at=face-uncle depth=.3
prop SootBaker soot-smudge at=face-baker depth=.3
prop SootHazelnut soot-smudge at=face-hazelnut depth=.3
prop SootNana soot-smudge at=face-nana depth=.3
prop SootAgha soot-smudge at=face-agha depth=.3
prop SootNiloo soot-smudge at=face-niloo depth=.3
prop Smoke steam at=chimney-smoke size=1.6
prop FirstLoaf little-loaf at=bakery-first-loaf size=1.8 air
prop Loaf1 little-loaf at=queue-loaf-1 size=1.4 air
prop Loaf2 little-loaf at=queue-loaf-2 size=1.4 air flip
prop Loaf3 little-loaf at=queue-loaf-3 size=1.4 air
prop OneRoom iso-dog-house-1 at=DogHouse
prop TwoRooms iso-dog-house-2 at=DogHouse
prop HeldSamanu seven-samanu at=samanu-held-samanu size=1.7 air
prop Loaf little-loaf at=loaf-loaf size=1.8
prop LanePrints wet-footprints at=loaf-lane-prints ground size=1.2
prop IcePrints wet-footprints at=loaf-ice-prints ground size=1.2 flip

task 10050 "تنور سرد" "The Cold Oven" start icon=iso-bakery-ruined
  dark "پنج روز مانده به نوروز" "Five days to Nowruz" sudden time=2.2
    cut Wheat close
    show Footprints
    put toranj oven-toranj face=left
    put mr-notatall oven-driver face=left
    put mrs-teaglass oven-teaglass face=left
    put hazelnut oven-hazelnut face=left
    put baker-crisp oven-baker face=left
  camera oven-view close time=2.2
    hide Mist.7 after=1
    hide Footprints after=1.6
    sound BIRD_CHIRPING after=1
    wait 2.8
  toranj "چرا تو صف وایسادین؟ تنور که سرده!" "Why are you queuing? The oven's cold!" to=mr-notatall
  mr-notatall happy "که نفر اول باشیم!" "To be first!"
  baker-crisp sad "تعطیلیم. تا… صد تا نونِ دیگه." "We're closed. For… a hundred loaves." to=toranj
  # Only his head comes round the corner.
  camera oven-view-2 close time=1
    walk barbari oven-dog from=oven-dog-from face=left through
    sound DOG_BARK_SOUND
  toranj happy "چه سگ کوچولویی!" "What a dear little dog!" to=baker-crisp
  walk barbari oven-dog-2 face=left through
    act toranj surprised after=.3
  toranj surprised "…هنوز داره میاد!" "…He's still arriving!"
  baker-crisp happy "سنگکه. بقیه‌ش هم الان می‌رسه." "That's Sangak. The rest won't be long."
    walk barbari oven-dog-3 face=left through

task 10051 "دودکش" "The Chimney" stars=1 after=10050 icon=rocket-broom
  camera chimney-view near time=1
    show Rocket
    put Rocket chimney-rocket-2
    put toranj chimney-toranj face=right
    put uncle-pinwheel chimney-uncle face=right
    put baker-crisp chimney-baker face=left
    put hazelnut chimney-hazelnut face=right
    put agha-joon chimney-agha face=right
    put nana-golab chimney-nana face=left
    put cat chimney-cat face=right
    put niloo chimney-niloo face=right
  uncle-pinwheel happy "جاروی موشکی! سه، دو، یک…" "The rocket broom! Three, two, one…" to=baker-crisp
  puff rocket-launch chimney-rocket-2
    sound FIRE_WORKS
    walk Rocket chimney-rocket-3
    walk cat chimney-cat-2 face=right
  walk Rocket chimney-smoke
  hide Rocket
    wait .7
  sound BUILDING
    puff soot chimney-soot
    puff soot chimney-uncle after=.4
    puff soot chimney-baker after=.5
    puff soot chimney-hazelnut after=.6
    puff soot chimney-toranj after=.7
    puff soot chimney-nana after=.7
    puff soot chimney-agha after=.8
    puff soot chimney-niloo after=.8
    show SootToranj SootUncle SootBaker SootHazelnut SootNana SootAgha SootNiloo after=1
    act uncle-pinwheel surprised after=.4
    act hazelnut surprised after=.55
    act baker-crisp surprised after=.7
    act nana-golab surprised after=.85
    act toranj surprised after=1
  niloo "یه بار دیگه، ولی تمیزتر!" "Again, but cleaner!" to=uncle-pinwheel side=left
    puff soot chimney-soot-2
  hazelnut "چرا همه دوده‌ای شدن، جز $Cat؟" "Why is everyone sooty except $Cat?" to=agha-joon
    puff soot chimney-soot-3
  agha-joon happy "تجربه." "Experience." side=left
  walk Screw chimney-screw from=chimney-screw-from
  sound PING_PONG_BALL_HIT
    puff ring-sparkle chimney-screw
    wait 1
    act nana-golab happy time=1
  nana-golab happy "دودکش هم پیچ می‌ذاره؟ چه خوب!" "Do chimneys lay screws, too? How handy!" to=uncle-pinwheel
  hide Screw SootToranj SootUncle SootBaker SootHazelnut SootNana SootAgha SootNiloo
    show Smoke
    puff restored chimney-soot
    sound DESIRE
    act baker-crisp happy time=2.2
  baker-crisp happy "دود! صد تا نون بود ندیده بودمش!" "Smoke! I've missed it for a hundred loaves!" to=toranj

task 10052 "نانوایی" "The Bakery" stars=3 after=10051 icon=Bakery
  camera bakery-view near time=1
    put toranj bakery-toranj face=right
    put uncle-pinwheel bakery-uncle face=right
    put baker-crisp bakery-baker face=left
    put hazelnut bakery-hazelnut face=right
  act uncle-pinwheel work time=2
    sound POWER_SAW
    puff crate-chips bakery-chips after=.5
    puff dust bakery-dust after=1.2
  pick Bakery
    hide Smoke
  set Area.7 restored
    sound FIREPLACE_CRACKLE
    act baker-crisp work time=2.4
    act toranj happy time=2
    act hazelnut happy time=2 after=.15
  baker-crisp happy "نون اول! سه، دو، یک…" "The first loaf! Three, two, one…" to=uncle-pinwheel
  uncle-pinwheel surprised "آهای! اون جملهٔ منه!" "Hey! That's my line!" side=left
  show FirstLoaf
    puff stars bakery-first-loaf
    sound DESIRE
    bubble hazelnut "هومممم…" "Mmmmm…"
    act hazelnut happy time=2
  sound WEMBLE_PHONE hush
    puff notes bakery-notes
    act toranj surprised
  mum "غذا خوردی؟" "Have you eaten?" to=toranj
  toranj happy "هنوز نه، مامان. دارم بو می‌کنم!" "Not yet, Mum. I'm still smelling!"
  mum happy "پس یه بشقاب دیگه هم بو کن!" "Then smell a second helping!"
  hide FirstLoaf
    puff puff bakery-first-loaf
    sound CAT_EATING
    act hazelnut happy time=1.2

task 10053 "صف یک‌دانه‌ای" "The Only-One Queue" stars=1 after=10051 icon=Rail
  camera queue-view close time=1
    put toranj queue-toranj face=right
    put baker-crisp queue-baker face=left
    put mr-notatall queue-driver face=right
    put mrs-teaglass queue-teaglass face=right
    put hazelnut queue-hazelnut face=left
  act baker-crisp work time=1.6
    sound HAMMER_IMPACT
    puff dust Signboard after=.8
    show Signboard after=1
  baker-crisp "این صفِ «چندتایی»، اون صفِ «یه‌دونه‌ای»." "This queue: “many”. That queue: “only one”." to=mr-notatall
  bubble mr-notatall "فقط یکی!" "Only one!" time=1.4
    act mr-notatall happy time=1.4
  bubble mrs-teaglass "منم فقط یکی!" "Only one for me, too!" time=1.6
    act mrs-teaglass happy time=1.6
  baker-crisp sad "صفِ «چندتایی» خلوته‌ها…" "The “many” queue is empty, you know…"
  walk mr-notatall queue-driver-2 face=right
    walk mrs-teaglass queue-teaglass-2 face=right
    turn hazelnut face=left
  hazelnut happy "جا عوض کردن! داور سرگیجه گرفت!" "They've changed ends! The referee is dizzy!" to=toranj
  walk mr-notatall queue-driver-3 face=right
    walk mrs-teaglass queue-teaglass-3 face=left
    walk hazelnut queue-hazelnut-2 face=left
  act baker-crisp work time=1.4
    puff dust Rail after=.6
    set Rail restored after=1
    puff restored Rail after=1
    sound DESIRE after=1
  act mr-notatall happy time=1.8
    act mrs-teaglass happy time=1.8 after=.15
    act hazelnut happy time=1.8 after=.3
    act toranj happy time=1.8 after=.45
  mr-notatall happy "من فقط یکی می‌خوام… از هر کدوم!" "I want only one… of each!" to=baker-crisp hears=surprised side=left
  # One of each, then, as far as his cap will hold.
  show Loaf1
    show Loaf2 after=.5
    show Loaf3 after=1
    puff puff queue-loaf-1
    puff puff queue-loaf-2 after=.5
    puff puff queue-loaf-3 after=1
    sound PING_PONG_BALL_HIT
    act mr-notatall surprised after=1.1
    act baker-crisp happy time=2 after=.6
    act mrs-teaglass surprised after=1.2
    wait 2.6
  give TomatoCar 2
    hide Loaf1 Loaf2 Loaf3

task 10054 "خانهٔ سنگک" "Sangak's House" stars=1 after=10050 icon=DogHouse
  camera kennel-view close time=1
    put toranj kennel-toranj face=right
    put uncle-pinwheel kennel-uncle face=left
    put mr-ruler kennel-ruler face=left
    put nana-golab kennel-nana face=right
    put barbari kennel-dog face=left through
  act uncle-pinwheel work time=1.6
    sound BUILDING
    puff dust DogHouse after=.8
    hide DogHouse after=1
    show OneRoom after=1
  uncle-pinwheel happy "اندازه‌ست! سنگک، برو تو!" "A perfect fit! In you go, Sangak!" to=toranj
  walk barbari kennel-dog-2 face=left through
  toranj "سرش جا شد." "His head fits."
  together
    walk barbari kennel-dog-3 face=left through after=1
    act uncle-pinwheel work time=1.4
    sound HAMMER_IMPACT
    puff dust DogHouse after=.8
    hide OneRoom after=1
    show TwoRooms after=1
  toranj "حالا کمرش هم جا شد." "Now his middle fits, too."
  act uncle-pinwheel work time=1.4
    sound BUILDING
    puff dust DogHouse after=.8
    hide TwoRooms after=1
    set DogHouse restored after=1
    puff restored DogHouse after=1
  put barbari kennel-dog-4 face=right through
    act barbari happy time=2
    sound DOG_BARK_SOUND
    act mr-ruler work time=2
  mr-ruler "سگ: ۲٫۱۰ متر. سگِ خوشحال: ۲٫۴۰." "Dog: 2.10 metres. Happy dog: 2.40." to=toranj
  walk Screw kennel-screw from=kennel-screw-from
  sound PING_PONG_BALL_HIT
    puff ring-sparkle kennel-screw
    wait 1
  nana-golab surprised "سه تا اتاق، فقط یه پیچ؟ مریض شدی؟" "Three rooms, one screw? Are you unwell?" to=uncle-pinwheel side=left
  hide Screw
    act nana-golab happy time=.8

task 10055 "دیگ سمنو" "The Samanu Pot" stars=4 halves after=10052 icon=seven-samanu
  half
    camera samanu-view close time=1
      put toranj samanu-toranj face=right
      put nana-golab samanu-nana face=left
      put hazelnut samanu-hazelnut face=right
      put baker-crisp samanu-baker face=right
    nana-golab "کی هیزم میاره؟ کی هم می‌زنه؟ کی ناخنک نمی‌زنه؟" "Who'll fetch wood, who'll stir, who won't taste?" to=hazelnut
    act baker-crisp work time=1.6
      act nana-golab work time=1.6 after=.15
      sound LIGHTER after=.6
      puff soot Pot after=.8
      set Pot restored after=1.2
      puff restored Pot after=1.2
    act toranj happy time=1.8
      act hazelnut happy time=1.8 after=.15
      act nana-golab happy time=1.8 after=.3
      sound FIREPLACE_CRACKLE
    hazelnut "چرا شکر نمی‌ریزیم؟" "Why don't we put sugar in?" side=left
    nana-golab "گندم خودش شیرین می‌شه. صبر می‌خواد." "Wheat turns sweet by itself. It needs time."
    hazelnut "چقدر؟" "How much?" side=left
    baker-crisp "دویست تا نون." "Two hundred loaves." hears=sad
    act baker-crisp work time=1.6
      act hazelnut sad time=1.6
      puff foam samanu-foam
  half
    dark "نیمه‌شب، کنار دیگ" "Midnight, by the pot" time=.8
      show Night
      cut samanu-view-2 close
      put toranj samanu-toranj-2 face=right
      put miss-mahmonir samanu-mahmonir face=right
      put mr-ruler samanu-ruler face=left
      put baker-crisp samanu-baker-2 face=left
      put hazelnut samanu-hazelnut-2 face=right
      put nana-golab samanu-nana face=left
    sound FIREPLACE_CRACKLE
      act mr-ruler work time=1.6
      puff foam samanu-foam
    miss-mahmonir "هر کس هم می‌زند، یک لطیفه بگوید." "Whoever stirs must tell a joke." to=mr-ruler
    mr-ruler happy "یه شب چند ساعته؟ …۱۲٫۰۵ ساعت." "How long is one night? …12.05 hours." side=left
    # Nobody laughs.
    wait 1.5
    hazelnut "کجاش لطیفه بود؟" "Which part was the joke?" to=mr-ruler
    baker-crisp happy "ممیزش!" "The decimal point!" side=left
    sound CLAPPING
      act baker-crisp happy time=2
      act hazelnut happy time=2 after=.15
      act toranj happy time=2 after=.3
      act nana-golab happy time=2 after=.45
      act mr-ruler surprised after=.3
    miss-mahmonir happy "دوازده. برای شجاعت." "Twelve. For courage." to=mr-ruler
    hide Night
      show HeldSamanu
      puff stars samanu-held-samanu
      sound DESIRE
      act toranj victory time=1.8
    toranj happy "شیرین شد! چهار تا سین! سه تا مونده." "It's sweet! Four S-things! Three to go." to=nana-golab
    hide HeldSamanu
      show Seven.samanu

task 10056 "یک نان اضافه" "One Extra Loaf" stars=1 finish icon=little-loaf
  dark "سپیده، جلوی نانوایی" "Daybreak, outside the bakery" time=.8
    show Dusk
    cut loaf-view close
    put baker-crisp loaf-baker face=left
    put toranj loaf-toranj face=right
    put barbari loaf-dog face=left
  act baker-crisp work time=1.6
    show Loaf after=1.2
    puff ring-sparkle loaf-loaf after=1.2
    wait 2
  toranj "اون نون کوچولو برای کیه؟" "Who is that little loaf for?" to=baker-crisp
  baker-crisp "قول دادم هیچی نگم. پس: هیچی." "I promised to say nothing. So: nothing."
  dark "سه تا نون بعد" "Three loaves later" time=.8
    hide Dusk Loaf
    show LanePrints IcePrints
    turn toranj face=left
    act barbari happy time=.1 then=happy
  turn toranj face=right
    act toranj surprised after=.1
    sound DOG_BARK_SOUND
  toranj surprised "نون رفته! جاش ردپای خیسه!" "The loaf's gone! Wet footprints instead!"
  toranj "سنگک چرا دم تکون می‌ده؟" "Why is Sangak wagging his tail?"
  baker-crisp surprised "خب، رفیق قدیمی… یعنی: هیچی!" "Well, it's his old frie… I mean: nothing!"
  camera loaf-view-2 near time=2
    sound DESIRE
    wait 2.4
  toranj surprised "می‌ره سمت یخدون…" "They lead to the ice house…"
  dark stays time=.2
    hide LanePrints IcePrints
