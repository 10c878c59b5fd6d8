# The year turns, and the whole town sits at one table.

day 10 "Nowruz" areas=12 stars=15
  reward 30 Rocket=2
  reward 60 InfiniteHeart=60
  reward 100 Coin=500 Trowel=1 Rake=1 WaterPipe=1 Rocket=1 Bomb=1 Pinwheel=1

marks
  radio-doorstep-prints -1.8,-4.4
  radio-radio           23.6,23.4,.2
  radio-toranj          -1.9,-2.2
  radio-nana            -.5,-5.8
  radio-view            -1.5,-3.6
  radio-view-2          21.9,21.9
  radio-toranj-2        21.2,23.8
  radio-mahmonir        23.4,21.6
  radio-baker           24.4,20.6
  radio-notes           23.6,23.4,.8
  clock-screw-jar       23.4,21.6,1.9
  clock-view            22,22
  clock-toranj          20.6,24
  clock-uncle           21.6,23
  clock-nana            23.4,21.6
  clock-nana-from       24.4,20.6
  clock-stars           23.4,21.6,2.2
  clock-sparkle         21.5,21.5,2.4
  clock-sparkle-2       21.5,21.5,3
  lanterns-view         22.6,23
  lanterns-toranj       19.6,24.2
  lanterns-uncle        20.8,23.2
  lanterns-ruler        23.2,21.6
  lanterns-baker        24.4,20.8
  lanterns-dog          23.8,24.4
  lanterns-dog-2        23.8,25.6,1.5
  lanterns-stars        23.8,25.6,1.8
  lanterns-stars-2      18.8,25.2,2
  lanterns-stars-3      25.2,18.8,2
  lanterns-stars-4      25.2,25.2,2
  lanterns-view-2       24.2,26.2
  lanterns-harir        25.1,26.2
  lanterns-cat          24.1,27.2
  lanterns-niloo        22.4,27
  lanterns-dog-3        26.2,24.2
  lanterns-petals       24.6,26.7,.8
  mum-view              14.6,13.6
  mum-taxi              15,12
  mum-driver            16.4,11
  mum-toranj            13.2,14.9
  mum-hazelnut          12,15.5
  mum-firuz             16.4,9.2
  mum-soot              15,10.7,.2
  mum-taxi-2            15,22
  mum-taxi-from         15,3
  mum-mum               14.4,13.8
  mum-mum-2             14,14.3
  mum-petals            13.6,14.6,1.4
  table-view            0,6.4
  table-toranj          -.6,9
  table-driver          -1.1,7.2
  table-teaglass        -1.1,5.8
  table-mahmonir        -1.1,4.4
  table-nana            1.2,3.4
  table-ruler           1.5,5.6
  table-dust            0,7.4
  table-dust-2          0,6
  table-dust-3          0,4.6
  table-hazelnut        -1.1,3
  table-drizzle         -2,9.6
  table-held-vinegar    0,4.3,.55
  table-sparkle         0,4.3,.6
  table-held-sumac      0,5,.55
  table-sparkle-2       0,5,.6
  table-held-garlic     0,5.7,.55
  table-sparkle-3       0,5.7,.6
  table-held-samanu     0,6.4,.55
  table-sparkle-4       0,6.4,.6
  table-held-senjed     0,7.1,.55
  table-sparkle-5       0,7.1,.6
  table-held-apples     0,7.8,.55
  table-sparkle-6       0,7.8,.6
  table-confetti        0,6,1.5
  star-star-tile        .9,1.9,1.6
  star-view             0,6.4
  star-toranj           -.6,9
  star-nana             1.2,3.4
  star-teaglass         -1.1,4.4
  star-hazelnut         -1.1,3
  star-agha             -1.1,5.8
  star-drizzle          -1.1,7.2
  star-notes            -1.1,4.4,1.4
  star-view-2           .9,.9
  star-agha-2           .7,2.7
  star-drizzle-2        2.7,.6
  star-toranj-2         -.8,2.7
  star-nana-2           2.4,-1
  star-hazelnut-2       3.8,-.6
  star-niloo            -2.2,2
  star-cat              2.2,3
  star-star-tile-2      .58,.58,.2
  star-football         1.8,-.2,2.4
  star-football-from    3.4,-.5,.2
  star-football-2       .4,.4,.3
  nowruz-view           1.2,1.2
  nowruz-agha           .9,2.6
  nowruz-drizzle        2.6,.8
  nowruz-toranj         -.6,2.9
  nowruz-nana           -2,2.2
  nowruz-mum            -2.6,.7
  nowruz-mahmonir       2.4,-.7
  nowruz-firuz          1.2,-2.6
  nowruz-hazelnut       3.9,-.6
  nowruz-stamp          6.4,-.6
  nowruz-cat            2.2,3.2
  nowruz-harir          3.2,2.2
  nowruz-watermelon     1.9,1.9,.6
  nowruz-stars          1.9,1.9,.8
  nowruz-notes          2.4,-.6,1.8
  nowruz-view-2         21,21
  nowruz-stars-2        21.5,21.5,3.4
  nowruz-view-3         0,0
  nowruz-fireworks      -2,2,4
  nowruz-fireworks-2    2,-3,4.4
  nowruz-fireworks-3    0,0,5
  nowruz-fireworks-4    5,-3,4
  nowruz-fireworks-5    -3,5,4
  nowruz-view-4         1.4,1
  nowruz-stamp-2        3.9,.8
  nowruz-view-5         -.6,-.6
  nowruz-confetti       0,0,3
  nowruz-view-6         1,1.4

prop DoorstepPrints wet-footprints at=radio-doorstep-prints ground size=1.2
prop Radio radio at=radio-radio size=1.4 air
prop ScrewJar screw-jar at=clock-screw-jar size=1.3 air
prop StarTile star-tile-big at=star-star-tile pace=1.2 air
prop Watermelon whole-melon at=nowruz-watermelon size=1.3 air

task 10090 "ساعت خواب" "The Sleeping Clock" start icon=radio
  dark "امشب سال نو می‌شود" "Tonight the year turns" sudden time=2.2
    cut Wheat close
    show DoorstepPrints Radio
    put toranj radio-toranj face=right
    put nana-golab radio-nana face=left
  set Wheat stage-5
    puff glitter Wheat after=.4
    sound PLANTS_RUSTLING after=.4
    wait 1.4
  camera radio-view close time=1.2
  toranj happy "ردپاها این‌بار می‌رن توی خونه!" "This time the footprints go indoors!" to=nana-golab
  nana-golab "بله! از روی زمینِ تازه‌شسته!" "They do! Across my clean floor!"
  camera radio-view-2 4.1 time=2.6
    hide Mist.12 after=1.4
    hide DoorstepPrints after=1.4
    put toranj radio-toranj-2 face=right after=1.2
    put miss-mahmonir radio-mahmonir face=left
    put baker-crisp radio-baker face=left
    wait 3.2
  bubble Clock "خُر… تیک… پُف…" "Zzz… tick… zzz…"
    puff dust Clock after=.6
  miss-mahmonir "ساعت خوابیده. سال کِی تحویل می‌شود؟" "The clock has stopped. When does the year turn?" to=toranj
  toranj "از رادیو حوض بپرسیم!" "Let's ask Radio Pond!"
  act toranj work time=1.2
    sound DIVOZ_PHONE hush after=.5
    puff notes radio-notes after=.6
    wait 2
  bubble Radio "هوا ملایم، همراه با کمی همسایه." "Mild, with some neighbours."
  toranj "ساعت چنده؟" "And what's the time?"
  bubble Radio "نزدیک." "Nearly."
  baker-crisp "چهل تا نون مونده." "Forty loaves to go." to=toranj
  toranj happy "پس ساعت رو بیدار می‌کنیم!" "Then we'll wake the clock!"
  hide Radio

task 10091 "ساعت میدان" "The Town Clock" stars=3 after=10090 icon=Clock
  camera clock-view near time=1
    put toranj clock-toranj face=right
    put uncle-pinwheel clock-uncle face=right
    walk nana-golab clock-nana from=clock-nana-from face=left
  act uncle-pinwheel work time=1.6
    sound CAR_REPAIR
  uncle-pinwheel sad "یازده تا پیچ کم داره! ریز، این‌قدری…" "It's eleven screws short! Tiny ones, like…" to=nana-golab
  show ScrewJar
    puff stars clock-stars
    sound METAL_RUSTLING
    zoom close time=.8
    act nana-golab happy time=1.8
    act uncle-pinwheel surprised after=.3
  nana-golab happy "این‌قدری؟" "Like these?" side=left
  uncle-pinwheel surprised "این‌ها که پیچ‌های اضافهٔ منن!" "But those are all my leftovers!"
  nana-golab happy "از سقف تا پل. کی گفته بود اضافه‌ست؟" "From roof to bridge. Who called them left over?" side=left
  zoom near time=1
    act uncle-pinwheel work time=2.2
    sound BUILDING
    hide ScrewJar after=.6
    puff ring-sparkle clock-sparkle after=.6
    puff ring-sparkle clock-sparkle-2 after=1.2
    puff dust Clock after=1.7
  pick Clock
  sound DOOR_BELL
    act toranj happy time=1.8
    act nana-golab happy time=1.8 after=.15
  # Everybody waits for the screw.
  wait 1.4
    turn uncle-pinwheel face=left
  uncle-pinwheel surprised "…هیچی اضافه نیومد!" "…Nothing left over!"
  nana-golab sad "حیف." "What a pity." side=left

task 10092 "فانوس‌ها" "Lanterns" stars=2 after=10090 icon=Lanterns
  camera lanterns-view near time=1
    put toranj lanterns-toranj face=right
    put uncle-pinwheel lanterns-uncle face=right
    put mr-ruler lanterns-ruler face=left
    put baker-crisp lanterns-baker face=left
    put barbari lanterns-dog face=left through
  uncle-pinwheel sad "نخ فانوس‌ها کم اومد!" "The lantern string is too short!" to=mr-ruler
  act mr-ruler work time=1.6
  mr-ruler "۲٫۴۰ متر کمه." "By 2.40 metres." side=left
  toranj happy "سنگک!" "Sangak!" to=mr-ruler
  mr-ruler "سنگک ۲٫۱۰ متره. مگه این‌که خوشحال باشه." "Sangak is 2.10. Unless he's happy."
  baker-crisp happy "سنگک! نون!" "Sangak! Bread!" to=mr-ruler side=left
  # He closes the gap in the string, and is just long enough.
  walk barbari lanterns-dog-2 face=left as=happy through
    sound DOG_BARK_SOUND
  act barbari happy time=1.8 then=happy
    puff stars lanterns-stars
    sound CLAPPING
  pick Lanterns
  set Area.12 restored
    set Pole restored
    show Dusk
    zoom 5.4 time=2
    sound ELECTRICITY
    puff stars lanterns-stars-2 after=.5
    puff stars lanterns-stars-3 after=.8
    puff stars lanterns-stars-4 after=1.1
    act toranj happy time=2.4
    act mr-ruler happy time=2.4 after=.15
    act uncle-pinwheel happy time=2.4 after=.3
    act baker-crisp happy time=2.4 after=.45
  camera lanterns-view-2 insert time=1.4
    put harir lanterns-harir face=right
    put cat lanterns-cat face=left
    put niloo lanterns-niloo face=right
    put barbari lanterns-dog-3 face=left
  turn harir face=left
    turn cat face=right
    sound SANTUR
    wait .6
  act harir happy time=2
    act cat happy time=2 after=.15
    puff petals lanterns-petals
  niloo happy "شرح عکس: «نگاه کردن.»" "Caption: “Looking.”" to=toranj
  hide Dusk

task 10093 "مامان رسید" "Mum Is Here" stars=1 after=10091 icon=taxi
  camera mum-view close time=1.2
    put Taxi mum-taxi
    put mr-notatall mum-driver face=left
    put toranj mum-toranj face=right
    put hazelnut mum-hazelnut face=right
    put firuz mum-firuz face=left
  act Taxi sad time=1.8 then=sad
    sound OLD_CAR_START
    puff soot mum-soot after=.6
  mr-notatall sad "باز قهر کرده! یکی ازش تعریف کنه!" "She's sulking again! Somebody praise her!" to=toranj
  toranj happy "چه نارنجیِ قشنگی!" "What a gorgeous orange!"
  hazelnut happy "چه چرخ‌های گردی!" "What round wheels!"
  firuz "خوب. خیلی خوب." "Good. Very good." side=left
  act Taxi happy time=1.2
    sound NEW_CAR_START
    hide mr-notatall after=.6
  walk Taxi mum-taxi-2
    puff dust mum-taxi
    act toranj happy time=2
    act hazelnut happy time=2 after=.15
  walk Taxi mum-taxi from=mum-taxi-from
    sound OLD_CAR_START
  act Taxi brake
    sound CLOSE_DOOR after=.4
    put mum mum-mum face=left after=.5
    put mr-notatall mum-driver face=left after=.8
  walk mum mum-mum-2 face=left
    act toranj victory time=1.6
    puff petals mum-petals after=.5
    sound DESIRE
  mum "غذا خوردی؟" "Have you eaten?" to=toranj
  toranj happy "مامان!" "Mum!"
  mum "چقدر شد، آقای قابلی؟" "How much is it, Mr. Notatall?" to=mr-notatall
  mr-notatall happy "قابلی نداره!" "Not at all!" side=left
  # They all wait for the price.
  wait 1.2
  hide mr-notatall
    sound CLOSE_DOOR
    walk Taxi mum-taxi-2 after=.5
    act toranj surprised after=.8
    act mum surprised after=.95
    act hazelnut surprised after=1.1
  toranj surprised "…واقعاً رفت!" "…He really went!" to=mum
  put Taxi taxi-stand
    put mr-notatall driver-home face=right

task 10094 "سفرهٔ هفت‌سین" "The Seven-S Table" stars=4 halves after=10092,10093 icon=iso-table-seven
  half
    camera table-view 3.3 time=1
      put toranj table-toranj face=right
      put mr-notatall table-driver face=right
      put mrs-teaglass table-teaglass face=right
      put miss-mahmonir table-mahmonir face=left
      put nana-golab table-nana face=left
      put mr-ruler table-ruler face=left
    toranj "یه میز برای این همه آدم؟" "One table for all these people?" to=mr-notatall
    # Three thuds answer her, and no two of them the same height.
    sound HAMMER_IMPACT
      puff dust table-dust
      puff dust table-dust-2 after=.4
      puff dust table-dust-3 after=.8
      set Table bare after=.8
      puff restored Table after=1
      act mr-notatall happy time=2 after=.9
      act mrs-teaglass happy time=2 after=1.05
      act miss-mahmonir happy time=2 after=1.2
    mr-notatall happy "میز خودم رو آوردم!" "I've brought my own!"
    mrs-teaglass happy "منم میز خودم رو!" "And I've brought mine!" side=left
    miss-mahmonir "من هم. سی سال تنها بود." "So have I. It has been alone for thirty years."
    act mr-ruler work time=1.4
    mr-ruler happy "بلندی‌ها: ۰٫۷۰، ۰٫۷۴… ولش کن!" "Heights: 0.70, 0.74… oh, never mind!" to=toranj
    nana-golab happy "دفتر مهمون‌ها پر شد! کی یکی دیگه داره؟" "The guest book's full! Who has another?"
  half
    camera table-view 3.3 time=1
      put toranj table-toranj face=right
      put nana-golab table-nana face=left
      put mrs-teaglass table-mahmonir face=left
      put hazelnut table-hazelnut face=left
      put baker-crisp table-teaglass face=right
      put miss-mahmonir table-driver face=right
      put uncle-drizzle table-drizzle face=right
    bubble nana-golab "سرکه!" "Serkeh!" time=1.2
      hide Seven.vinegar
      put HeldVinegar table-held-vinegar
      puff ring-sparkle table-sparkle
      sound DRINK_GLASS
    bubble mrs-teaglass "سماق!" "Sumac!" time=1.2
      hide Seven.sumac
      put HeldSumac table-held-sumac
      puff ring-sparkle table-sparkle-2
      sound DRINK_GLASS
    bubble hazelnut "سیر!" "Seer!" time=1.2
      hide Seven.garlic
      put HeldGarlic table-held-garlic
      puff ring-sparkle table-sparkle-3
      sound DRINK_GLASS
    bubble baker-crisp "سمنو!" "Samanu!" time=1.2
      hide Seven.samanu
      put HeldSamanu table-held-samanu
      puff ring-sparkle table-sparkle-4
      sound DRINK_GLASS
    bubble miss-mahmonir "سنجد!" "Senjed!" time=1.2
      hide Seven.senjed
      put HeldSenjed table-held-senjed
      puff ring-sparkle table-sparkle-5
      sound DRINK_GLASS
    bubble uncle-drizzle "سیب!" "Seeb!" time=1.2
      hide Seven.apples
      put HeldApples table-held-apples
      puff ring-sparkle table-sparkle-6
      sound DRINK_GLASS
    toranj happy "و سبزهٔ من! هفت تا سین!" "And sabzeh, my greens! All seven S-things!" to=nana-golab
    together
      hide Wheat TeaGlass HeldVinegar HeldSumac HeldGarlic HeldSamanu HeldSenjed HeldApples after=.4
      set Table laid
      puff restored Table after=.4
      puff confetti table-confetti after=.6
      sound WEDDINGAUDIO
      act toranj happy time=2.6 after=.4
      act nana-golab happy time=2.6 after=.55
      act hazelnut happy time=2.6 after=.7
      act uncle-drizzle happy time=2.6 after=.85
      act baker-crisp happy time=2.6 after=1
      act mrs-teaglass happy time=2.6 after=1.15
      act miss-mahmonir happy time=2.6 after=1.3
    toranj happy "این صندلی هم مالِ مهمون اوله: $User!" "And that chair is for our first guest: $User!"
    hazelnut "پس سیب‌زمینی کو؟" "But where's the spud?" to=toranj
    toranj "رفته سفر." "Travelling."

task 10095 "ستارهٔ زیر قوری" "The Star under the Teapot" stars=2 after=10094 icon=star-tile-big
  camera star-view 3.3 time=1
    put toranj star-toranj face=right
    put nana-golab star-nana face=left
    put mrs-teaglass star-teaglass face=left
    put hazelnut star-hazelnut face=left
    put agha-joon star-agha face=right
    put uncle-drizzle star-drizzle face=right
  sound SONG_CLIP_1
    puff notes star-notes
    act mrs-teaglass surprised
  mrs-teaglass surprised "…دم کشید!" "…It's brewed!" to=toranj
  sound CLAPPING
    act toranj happy time=1.6
    act hazelnut happy time=1.6 after=.15
    act agha-joon happy time=1.6 after=.3
    act nana-golab happy time=1.6 after=.45
    act uncle-drizzle happy time=1.6 after=.6
  agha-joon happy "از قدیم گفتن…" "As the saying goes…" to=uncle-drizzle side=left
  uncle-drizzle happy "…بریز دیگه!" "…just pour the tea!"
  toranj happy "من می‌ریزم!" "I'll pour!"
  picture close-teapot still
    wait 1.4
  picture close-teapot-lifted still
    sound DESIRE hush
    wait 2
  toranj surprised "ننه… زیرقوریت… ستاره‌ست!" "Nana… your teapot stand… it's a star!" to=nana-golab
  agha-joon surprised "سی سال دنبالش گشتم!" "I've looked for that for thirty years!" to=nana-golab
  nana-golab happy "سی سال روش چای خوردی!" "And had your tea off it for thirty years!" side=left
  picture off
    cut star-view-2 close
    put agha-joon star-agha-2 face=right
    put uncle-drizzle star-drizzle-2 face=left
    put toranj star-toranj-2 face=right
    put nana-golab star-nana-2 face=left
    put hazelnut star-hazelnut-2 face=left
    put niloo star-niloo face=right
    put mrs-teaglass teaglass-home face=right
    put cat star-cat face=right
    show StarTile
  nana-golab happy "گفتم لازم می‌شه!" "I said it'd come in handy!" to=toranj
  walk StarTile star-star-tile-2
    act agha-joon work time=1.4
    act uncle-drizzle work time=1.4 after=.15
    sound MASONRY1 after=1
  hide StarTile CleanBasin
    show Fountain Leap
    puff restored Fountain
    puff splash Fountain
    sound WATERWAY
    zoom mid time=1.2
    act toranj victory time=2.6
    act agha-joon happy time=2.2
    act uncle-drizzle happy time=2.2 after=.15
    act nana-golab happy time=2.2 after=.3
    act hazelnut happy time=2.2 after=.45
  niloo happy "عکس دسته‌جمعی! این‌بار بی لکهٔ چای!" "Group photo! And no tea stains this time!" to=toranj
  hide Leap
    act hazelnut work time=.8
  walk Football star-football from=star-football-from
    sound PING_PONG_BALL_HIT
  walk Football star-football-2
  hide Football
    sound FALL_IN_WATER
    puff splash Fountain
    wait .3
  picture close-group still
    wait 3
  niloo happy "…آهان. این طبیعی بود." "…There. That was natural." then=off

task 10096 "سال نو مبارک!" "Happy New Year!" stars=3 finish icon=Clock
  dark "چند لحظه مانده به تحویل سال…" "Any moment now…" time=.8
    show Dusk
    cut nowruz-view near
    hide agha-joon nana-golab
    put festive-agha nowruz-agha face=right
    put uncle-drizzle nowruz-drizzle face=left
    put toranj nowruz-toranj face=right
    put festive-nana nowruz-nana face=right
    put mum nowruz-mum face=right
    put miss-mahmonir nowruz-mahmonir face=left
    put firuz nowruz-firuz face=left
    put hazelnut nowruz-hazelnut face=left
    put mr-stamp nowruz-stamp face=left
    put cat nowruz-cat face=right
    put harir nowruz-harir face=left
  show Watermelon
    puff stars nowruz-stars
    sound DESIRE
    wait 1.4
  uncle-drizzle "گُلش مال تو!" "The heart is yours!" to=festive-agha
  festive-agha "نه، مال ت…" "No, it's yo…" side=left
  toranj surprised "آقاجون!" "Agha Joon!" to=festive-agha
  picture close-melon-halves
    hide Watermelon
    sound BREAKING
    wait 1.6
  festive-agha happy "…نصف، نصف." "…Halves." to=uncle-drizzle then=off
  sound THE_END1
    puff notes nowruz-notes
    puff notes nowruz-notes after=1.5
    act hazelnut surprised after=2.6
    wait 4
  hazelnut happy "پیانو! درست زد!" "The piano! It got it right!" to=toranj
  cut nowruz-view-2 near
    sound DOOR_BELL
    puff stars nowruz-stars-2
    wait 2
  cut nowruz-view near
    act firuz happy time=2
    bubble firuz "سال نوی همه مبارک!" "Happy New Year, everybody!"
  hazelnut surprised "چهار کلمه!" "Four words!" to=firuz
  hazelnut happy "عیدی؟" "Any New Year's money?" to=festive-agha
  wait .6
  festive-agha happy "…اول چای!" "…Tea first!" to=hazelnut side=left
  camera nowruz-view-3 5.2 time=2
    sound FIRE_WORKS
    puff fireworks nowruz-fireworks after=.4
    puff fireworks nowruz-fireworks-2 after=.7
    puff fireworks nowruz-fireworks-3 after=1.1
    puff fireworks nowruz-fireworks-4 after=1.6
    puff fireworks nowruz-fireworks-5 after=2
    act toranj victory time=3.4
    act festive-agha happy time=2.6
    act uncle-drizzle happy time=2.6 after=.15
    act festive-nana happy time=2.6 after=.3
    act mum happy time=2.6 after=.45
    act hazelnut happy time=2.6 after=.6
    act miss-mahmonir happy time=2.6 after=.75
  camera nowruz-view-4 close time=1.2
    act miss-mahmonir work time=2
  miss-mahmonir happy "بیست." "Twenty." to=toranj hears=surprised
  walk mr-stamp nowruz-stamp-2 face=left
  mr-stamp happy "نامه از شهر بغلی! سرِ وقت!" "A letter from the next town! On time!" to=toranj
  mr-stamp "«حوض ما خشکه. سیب‌زمینی دارید؟»" "“Our fountain is dry. Have you a potato?”"
  festive-agha happy "فقط یه کار کوچیکه!" "Just one small job!" to=toranj hears=happy
  camera nowruz-view-5 6 time=4
    hide Dusk
    show Night
    sound WEDDINGAUDIO
    puff fireworks nowruz-fireworks after=.4
    puff fireworks nowruz-fireworks-2 after=.9
    puff confetti nowruz-confetti after=1
    puff fireworks nowruz-fireworks-3 after=1.5
    puff fireworks nowruz-fireworks-4 after=2.2
    puff fireworks nowruz-fireworks-5 after=2.8
    act toranj victory time=4.4
    act festive-agha happy time=3
    act uncle-drizzle happy time=3 after=.15
    act festive-nana happy time=3 after=.3
    act mum happy time=3 after=.45
    act hazelnut happy time=3 after=.6
    act miss-mahmonir happy time=3 after=.75
    act firuz happy time=3 after=.9
    act mr-stamp happy time=3 after=1.05
  dark "نوروزتان پیروز!" "Happy Nowruz!" time=2.5
    hide Night festive-agha festive-nana
    cut nowruz-view-6 5.2
    put mum mum-home face=right
    put agha-joon agha-home face=right
    put nana-golab nana-home face=right
